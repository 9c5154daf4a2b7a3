// Something to press.
#pragma once

#include "engine/base/UiEvent.h"
#include "engine/ui/Selectable.h"

namespace engine {

class Button : public Selectable {
public:
    UiEvent onClick; // code may raise it on any button, also on one that is out of use
    static void describe(Describe<Button>&);

protected:
    void use() override { onClick.raise(); }
};

}
