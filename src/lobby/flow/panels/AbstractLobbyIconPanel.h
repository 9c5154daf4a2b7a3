// Icons by name, each in a wrapper of its own. While a popup is open, icons that want to be seen wait for its end.
#pragma once

#include "core/registry/SimplePool.h"
#include "lobby/flow/panels/BaseLobbyIconWrapper.h"

namespace game {

class AbstractLobbyIconPanel : public Scriptlet {
public:
    LobbyIconSide position = LobbyIconSide::Left;
    Ref<BaseLobbyIconWrapper> iconContainerTemplate; // copied

    virtual bool canAddIcon() const = 0;
    // False when there is no room, or the name is taken. Without visibility it waits for the next update.
    bool addIcon(const std::string& name, Ref<BaseLobbyIcon> icon, bool visibility);
    Ref<BaseLobbyIcon> getIcon(const std::string& name) const;
    Ref<BaseLobbyIcon> removeIcon(const std::string& name); // absent for an unknown name
    void updateIconsVisibility();                           // as the icons asked for

    void onCreate() override;
    static void describe(Describe<AbstractLobbyIconPanel>&);

protected:
    virtual Ref<SceneNode> wrappersParent() const = 0;
    virtual void onWrapperShowRequested(Ref<BaseLobbyIconWrapper> wrapper);
    int count() const { return int(wrappers_.size()); }

private:
    struct VisibilitySettings {
        Ref<BaseLobbyIconWrapper> wrapper;
        bool isVisible; // the icon's last wish
    };

    void onWrapperHidden(Ref<BaseLobbyIconWrapper> wrapper);
    void setWish(const Ref<BaseLobbyIconWrapper>& wrapper, bool isVisible);

    std::map<std::string, VisibilitySettings> wrappers_;
    SimplePool<Ref<BaseLobbyIconWrapper>> containersPool_;
};

}
