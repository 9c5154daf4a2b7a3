// Icons by name, each in a wrapper of its own. Of those that want to be seen it shows the most important ones, as many as it
// has places; the others come as soon as there is one. While a popup is open, icons wait for its end.
#pragma once

#include "core/registry/SimplePool.h"
#include "lobby/panels/BaseLobbyIconWrapper.h"

namespace game {

class AbstractLobbyIconPanel : public Scriptlet {
public:
    LobbyIconSide position = LobbyIconSide::Left;
    Ref<BaseLobbyIconWrapper> iconContainerTemplate; // copied

    virtual int places() const = 0;
    int free() const; // places that nobody wants; below 0: so many wait
    // False when the name is taken. Without visibility it waits for the next update.
    bool addIcon(const std::string& name, Ref<BaseLobbyIcon> icon, bool visibility);
    Ref<BaseLobbyIcon> getIcon(const std::string& name) const;
    Ref<BaseLobbyIcon> removeIcon(const std::string& name); // absent for an unknown name
    void updateIconsVisibility();

    void onCreate() override;
    static void describe(Describe<AbstractLobbyIconPanel>&);

protected:
    virtual Ref<SceneNode> wrappersParent() const = 0;
    virtual void onWrapperShowRequested(Ref<BaseLobbyIconWrapper> wrapper);

private:
    struct VisibilitySettings {
        Ref<BaseLobbyIconWrapper> wrapper;
        bool isVisible; // the icon's last wish
        int arrival;    // who came first goes first
    };

    void arrange();
    void updateUnlessCovered(); // by a popup
    void onWrapperHidden(Ref<BaseLobbyIconWrapper> wrapper);
    void setWish(const Ref<BaseLobbyIconWrapper>& wrapper, bool isVisible);

    std::map<std::string, VisibilitySettings> wrappers_;
    int arrivals_ = 0;
    SimplePool<Ref<BaseLobbyIconWrapper>> containersPool_;
};

}
