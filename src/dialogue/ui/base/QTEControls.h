// Signs that appear when the player has to be quick.
#pragma once

#include "dialogue/ui/base/AbstractUIControls.h"

namespace game {

class QTEControls : public AbstractUIQTEControls {
public:
    explicit QTEControls(std::vector<Ref<SceneNode>> indicators = {}) : indicators_(std::move(indicators)) {}

    bool areVisible() const override { return visible_ > 0; }
    void setActive(bool value) override; // only hides
    void showIndicator(int index) override { set(index, true); }
    void hideIndicator(int index) override { set(index, false); }

private:
    void set(int index, bool value);

    std::vector<Ref<SceneNode>> indicators_;
    int visible_ = 0;
};

}
