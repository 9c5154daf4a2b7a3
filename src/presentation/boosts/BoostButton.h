// The button of a tool beside the board. A tap takes the tool in hand or puts it away; who pulls takes it straight to the
// board. A badge counts, a plus sells, a lock names the level that opens it.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "level/boosts/BoostSwitcher.h"
#include "ui/widgets/IResourceCounter.h"

namespace game {

class BoostButton : public Button, public virtual IResourceCounter {
public:
    std::string resourceName;
    Ref<Image> icon;
    Ref<SceneNode> badge, plus, glow, locked;
    Ref<Label> count, from;

    bool isSuggested = false; // lights up as if it was in hand

    void join(const Ref<BoostSwitcher>& boosts); // of a new level

    void freeze() override { isFrozen_ = true; }
    double unfreeze() override;

    void onDrag(const PointerEvent& event) override;
    void onFrame() override;
    static void describe(Describe<BoostButton>&);

protected:
    void use() override;

private:
    void showAmount(int amount);
    void explain();

    Ref<BoostSwitcher> boosts_;
    Ref<Boost> boost_;
    int shown_ = -1;
    bool isFrozen_ = false;
};

}
