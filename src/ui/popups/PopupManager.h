// Opens and closes all popups. It stands on the UI root that stays across scenes, with the popups, the darkness behind
// them and the sheets that keep the player's fingers off.
//
// The game's time stands from the first popup on the stack until the last one is gone from the screen. A change of the
// scene takes the popups along, except those that want to stay.
#pragma once

#include "core/eventbus/GameEventManager.h"
#include "core/registry/Singleton.h"
#include "core/util/IAwaitable.h"
#include "ui/popups/AbstractPopupFactory.h"
#include "ui/popups/GUILocker.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class PopupManager : public Singleton<PopupManager>,
                     public virtual IPopupManager,
                     public virtual IUILocker,
                     public virtual IPopupParentProvider {
public:
    static constexpr const char* messagePopupName = "MessagePopup";

    Ref<AbstractPopupFactory> popupFactory;
    Ref<SceneNode> popupParent_;
    Ref<GUILocker> blackout, invisibleLocker, visibleLocker;
    double popupReplaceDelay = 0.35; // seconds from one popup's going to the next one's coming

    void openPopup(const std::string& name, PopupRequest request = {}) override;
    PurchasingAvailability tryOpenShopPopup(const std::string& name, PopupRequest request = {},
                                            bool showInfoPopupOnFailure = true) override;
    void closePopup(Ref<Popup> popup, bool isOpenNewPopup = false) override;
    void closeActivePopup(bool isOpenNewPopup = false, bool isCloseButton = false); // if it agrees

    Ref<Popup> activePopup() const override { return stack_.empty() ? nullptr : stack_.back().popup; }
    int64_t activePopupOpenTime() const { return stack_.empty() ? 0 : stack_.back().openTime; } // Unix time
    int popupCount() const { return int(stack_.size()); }
    bool isPopupOpening() const override { return current_.has_value(); }
    bool isPopupOpenedOrOpening() const override { return current_ || !stack_.empty(); }
    bool isPopupOpened(const std::string& name) const override;
    bool isPopupActive(const std::string& name) const override;

    // Popups of this name come from there as long as the factory lives.
    void registerPopup(const std::string& name, Ref<AbstractPopupFactory> factory);
    bool isPopupExist(const std::string& name) const { return popupFactory->isPopupExist(name); }
    // The next opening waits for it.
    void addOpenAwaitable(Service<IAwaitable> awaitable) { openAwaitables_.push_back(std::move(awaitable)); }

    [[nodiscard]] Lock lockGui(bool isInvisibleLocker = true) override;
    Ref<SceneNode> popupParent() const override;
    // Used in turn where popupParent_ isn't set.
    void registerPopupParent(Ref<SceneNode> parent) { otherParents_.push_back(std::move(parent)); }
    void unregisterPopupParent(const Ref<SceneNode>& parent) { std::erase(otherParents_, parent); }

    void onCreate() override;
    static void describe(Describe<PopupManager>&);

private:
    struct Entry {
        std::string name;
        Ref<Popup> popup;
        int64_t openTime;
    };
    struct Asked {
        std::string name;
        PopupRequest request;
    };

    Steplet work(int run);
    Steplet create(int run);
    void onCreated(Ref<Popup> popup, std::shared_ptr<Lock> screen);
    Steplet reopen(Ref<Popup> popup);
    Steplet resumeTop();
    void fail();
    void put(Ref<Popup> popup);
    void onSceneLoadStarted();
    void onDestroyed(Ref<Popup> popup);
    void updateBlackout(bool isOpening);
    void runTimeIfFree();

    std::vector<Ref<SceneNode>> otherParents_;
    std::vector<Entry> stack_;     // the last one is on top
    std::deque<Asked> requests_;   // that wait for their turn
    std::optional<Asked> current_; // that is being opened
    int run_ = 0;                  // of the routine that opens them; each scene has a new one
    bool isWorking_ = false;
    int living_ = 0; // popups from their opening to their end
    std::map<std::string, Ref<AbstractPopupFactory>> factories_;
    std::vector<Service<IAwaitable>> openAwaitables_;
    Lock time_, darkness_;
};

}
