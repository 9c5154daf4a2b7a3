// Two buttons that go through some values, round and round.
#pragma once

#include "engine/ui/Label.h"

namespace game {

// T needs a default value, which stands for the current one while there are no values. A subclass
// supplies the text for a value.
template<class T> class BaseTwoSidePicker : public Scriptlet {
public:
    Ref<Label> valueText;
    Event<> onValueChanged;

    // Keeps the index and raises no event, so the caller applies the first value itself.
    void setup(std::vector<T> values) {
        values_ = std::move(values);
        show();
    }
    T currentValue() const { return currentIndex_ < values_.size() ? values_[currentIndex_] : T(); }
    void pickNextValue() { pick(1); }
    // A step back is size - 1 steps forward, since size_t has no negatives: of 3 values, index 0
    // goes to (0 + 2) % 3 = 2.
    void pickPrevValue() { pick(values_.size() - 1); }

    virtual bool isPickerEnabled() const { return isPickerEnabled_; }
    virtual void setPickerEnabled(bool isOn) { isPickerEnabled_ = isOn; }

    template<class Picker> static void describeFields(Describe<Picker>& d) {
        d.template base<Scriptlet>();
        d.field("valueText", &Picker::valueText);
        d.call("PickNextValue", &Picker::pickNextValue);
        d.call("PickPrevValue", &Picker::pickPrevValue);
    }

protected:
    virtual void pickFailureAction() {} // it is switched off
    virtual std::string valueToString(const T& value) const = 0;

private:
    void pick(size_t step) {
        if (!isPickerEnabled()) return pickFailureAction();
        if (values_.empty()) return;
        currentIndex_ = (currentIndex_ + step) % values_.size();
        show();
        // Comes last, so that listeners already read the new value from currentValue.
        onValueChanged.raise();
    }
    void show() {
        if (valueText) valueText->text = valueToString(currentValue());
    }

    std::vector<T> values_;
    size_t currentIndex_ = 0;
    bool isPickerEnabled_ = true;
};

}
