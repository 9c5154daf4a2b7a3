// One look of a thing, to be chosen from the panel of ObjectViewSelectionUI.
#pragma once

#include "core/registry/PoolableScriptlet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/view/OnOffObjects.h"

namespace game {

// init has to come before the first click and may be called again, which replaces the state, the
// picture and the action. A click doesn't mark the button: its owner compares state() with the
// chosen one and calls toggleSelectedView.
class ObjectPanelViewUI : public PoolableScriptlet {
public:
    OnOffObjects selected;
    Ref<Image> image;
    Ref<Button> button;

    void init(std::string state, const Ref<Sprite>& preview, Action<std::string> changeObjectView);
    const std::string& state() const { return state_; }
    void toggleSelectedView(bool isSelected) const { selected.setStatus(isSelected); }

    void onCreate() override;
    static void describe(Describe<ObjectPanelViewUI>&);

private:
    std::string state_;
    Action<std::string> changeObjectView_;
};

}
