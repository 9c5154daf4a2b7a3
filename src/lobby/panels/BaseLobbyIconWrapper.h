// The place of an icon in its panel, which serves one after another. It tells on what the icon wants.
#pragma once

#include "lobby/panels/BaseLobbyIcon.h"

namespace game {

class BaseLobbyIconWrapper : public Scriptlet {
public:
    const Ref<BaseLobbyIcon>& baseLobbyIcon() const { return icon_; }
    bool isActive() const { return node()->isActive(); }
    void setActive(bool isActive) { node()->setActive(isActive); }

    void setIcon(Ref<BaseLobbyIcon> icon);
    void deinit(); // leaves the icon to its owner

    Event<Ref<BaseLobbyIconWrapper>> hidden, shown;

    static void describe(Describe<BaseLobbyIconWrapper>&);

private:
    void onIconHidden() { hidden.raise(this); }
    void onIconShown() { shown.raise(this); }

    Ref<BaseLobbyIcon> icon_;
};

}
