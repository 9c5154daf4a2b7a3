// A value between two ends, dragged along its width. `fill` reaches from the left to the value, `handle` stands there.
#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Selectable.h"

namespace engine {

class Slider : public Selectable {
public:
    float min = 0, max = 1;
    bool whole = false; // whole numbers only
    Ref<Graphic> fill, handle;
    Event<float> onChange;

    float value() const { return value_; }
    void setValue(float value); // raises onChange if it changed
    void setSilently(float value);

    void onStart() override;
    void onDown(const PointerEvent& event) override;
    void onDrag(const PointerEvent& event) override;
    static void describe(Describe<Slider>&);

private:
    void show();
    void follow(const PointerEvent& event);
    float value_ = 0;
};

}
