// Popups without a screen: each opens at once, as an empty one, except those that are missing.
#pragma once

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

// Keeps the open popups in a list whose back is the active one: opening adds there, while closing
// may take an entry from anywhere. Opening is over within the call, so no popup is ever seen on
// its way.
class TestPopups : public IPopupManager {
public:
    static std::shared_ptr<TestPopups> create() {
        auto popups = std::make_shared<TestPopups>();
        ComponentProvider::registerComponent<IPopupManager>(popups);
        return popups;
    }

    std::set<std::string> missing;
    PurchasingAvailability store;
    std::vector<std::string> names() const { // of those that are open, the lowest first
        std::vector<std::string> all;
        for (auto& entry : open_) all.push_back(entry.name);
        return all;
    }
    void close() { closePopup(activePopup()); }

    void openPopup(const std::string& name, PopupRequest request = {}) override {
        openPopupStarted.raise(name);
        if (missing.contains(name)) {
            // A missing popup raises started and then failed, and its request hears `aborted` in
            // place of `opened`. It never enters the list.
            openPopupFailed.raise(name);
            return request.aborted(name);
        }
        Ref<Popup> popup = SceneNode::create(name)->add<Popup>();
        // Listed before `opened` runs, so that the callback already finds its popup active.
        open_.push_back({name, popup, request.closed});
        request.opened(popup);
    }
    PurchasingAvailability tryOpenShopPopup(const std::string& name, PopupRequest request = {},
                                            bool = true) override {
        // Without a store the request is dropped: none of its callbacks runs, and the returned
        // value alone tells the caller.
        if (store) openPopup(name, std::move(request));
        return store;
    }
    void closePopup(Ref<Popup> popup, bool = false) override {
        auto entry = std::ranges::find(open_, popup, &Entry::popup);
        // This also covers close() while nothing is open, since the null popup isn't in the list.
        if (entry == open_.end()) return;
        // Copied out first, as erasing ends the entry. The callbacks then meet a list without this
        // popup and may open or close others.
        auto closed = entry->closed;
        open_.erase(entry);
        // Raised when the last popup goes, not for one that leaves others open.
        if (open_.empty()) closePopupStarted.raise();
        closed(popup);
        popupClosed.raise(popup);
        // Comes last, because `closed` and popupClosed are still handed the living popup.
        destroy(popup->node());
    }
    Ref<Popup> activePopup() const override { return open_.empty() ? nullptr : open_.back().popup; }
    bool isPopupOpening() const override { return false; }
    bool isPopupOpenedOrOpening() const override { return !open_.empty(); }
    bool isPopupOpened(const std::string& name) const override {
        return std::ranges::count(open_, name, &Entry::name);
    }
    bool isPopupActive(const std::string& name) const override {
        return !open_.empty() && open_.back().name == name;
    }

private:
    struct Entry {
        std::string name;
        Ref<Popup> popup;
        Action<Ref<Popup>> closed;
    };
    std::vector<Entry> open_;
};

}
