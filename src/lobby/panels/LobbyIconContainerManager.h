// Finds a place beside the island for the icons of all features:
//
//   if (auto icons = S::di<LobbyIconContainerManager>())
//       if (auto icon = icons->addIcon("wheel", wheelIcon)) icon->init({this, &Wheel::open}, timer);
//
// The icon's blueprint says its side and how much it matters: where there are too many, the others wait for a place.
#pragma once

#include "engine/base/OrderedMap.h"
#include "lobby/panels/AbstractLobbyIconPanel.h"
#include "ui/bundles/AssetReference.h"

namespace game {

class LobbyIconContainerManager : public Scriptlet {
public:
    std::vector<Ref<AbstractLobbyIconPanel>> panels;

    // A copy of the template; for a name that is placed already the icon there. Absent when there is no such side.
    Ref<BaseLobbyIcon> addIcon(const std::string& name, AssetReference link);
    Ref<BaseLobbyIcon> addIcon(const std::string& name, Ref<BaseLobbyIcon> iconTemplate);
    bool addIconInstance(const std::string& name, Ref<BaseLobbyIcon> icon); // the icon itself
    Ref<BaseLobbyIcon> removeIcon(const std::string& name); // hidden, and the caller's from now on
    Ref<BaseLobbyIcon> getIcon(const std::string& name) const;
    void externalUpdateIconsVisibility();
    bool iconsVisibility = true; // of icons that come now

    Event<Ref<BaseLobbyIcon>> iconClicked;

    void onCreate() override;
    void onEnable() override;
    static void describe(Describe<LobbyIconContainerManager>&);

private:
    Ref<AbstractLobbyIconPanel> panelFor(const Ref<BaseLobbyIcon>& icon) const;
    bool insert(const std::string& name, const Ref<BaseLobbyIcon>& icon,
                const Ref<AbstractLobbyIconPanel>& panel);
    void onPopupOpening() { iconsVisibility = false; }
    void onPopupsGone();
    void onIconClicked(Ref<BaseLobbyIcon> icon) { iconClicked.raise(icon); }

    OrderedMap<LobbyIconSide, std::vector<Ref<AbstractLobbyIconPanel>>> panelsMap_;
    std::map<std::string, Ref<AbstractLobbyIconPanel>> knownIcons_; // by name, where they are
};

}
