// Items of which one is selected, each with something that it stands for.
#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Image.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class SelectableData : public Scriptlet {
public:
    OnOffObjects isSelectedObjects;
    Ref<Image> targetImage;
    Value data;
    Event<Ref<SelectableData>> onValueChanged;

    bool isSelected() const { return isSelected_; }
    void select() { change(true); }
    void deselect() { change(false); }
    void setup(Value payload, const Ref<Sprite>& sprite = {}); // it is then not selected, and tells so

    static void describe(Describe<SelectableData>&);

private:
    void change(bool isSelected);
    bool isSelected_ = false;
};

class SelectableDataController {
public:
    Event<Ref<SelectableData>> onDataChanged; // another one was selected

    void add(const Ref<SelectableData>& item);
    void clear();
    int size() const { return int(selectables_.size()); }
    Ref<SelectableData> getSelectable(int index) const; // absent outside
    void select(int index);
    const Ref<SelectableData>& selectedImage() const { return selected_; }

private:
    void onChange(const Ref<SelectableData>& item);

    std::vector<Ref<SelectableData>> selectables_;
    Ref<SelectableData> selected_;
};

}
