// Pages of a popup behind a row of buttons, one of them open:
//
//   TabsController tabs_;                  in the popup's class
//   tabs_.add(shop);  tabs_.add(offers);   opens the first
#pragma once

#include "engine/base/UiEvent.h"
#include "ui/popups/Popup.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class PopupTabContent : public Scriptlet {
public:
    virtual void initialize() {}
    virtual void objectiveInit(const PopupArguments&) {}
    virtual void onShowed() {}
    virtual void onClosed() {}

    static void describe(Describe<PopupTabContent>&);
};

class PopupTab : public Scriptlet {
public:
    UiEvent onOpenEvent;
    OnOffObjects onOffObjects; // the looks of the button
    Ref<PopupTabContent> tabContent;
    Event<Ref<PopupTab>> onStatusChanged;

    void open();
    void close();
    void hide(); // the button, too
    void show(); // the button alone
    bool isOpened() const { return isOpened_; }
    bool isShowed() const { return isShowed_; }

    void onCreate() override;
    static void describe(Describe<PopupTab>&);

private:
    void change(bool isOpened);

    bool isOpened_ = false, isShowed_ = true;
};

// Belongs to the popup whose tabs it leads, and ends with it.
class TabsController {
public:
    TabsController() = default;
    explicit TabsController(const std::vector<Ref<PopupTab>>& tabs);
    TabsController(const TabsController&) = delete; // its tabs know it
    TabsController& operator=(const TabsController&) = delete;
    ~TabsController();

    void add(const Ref<PopupTab>& tab); // the first one opens
    void openTab(const Ref<PopupTab>& tab);
    void openTab(int tabIndex) { openTab(getTab(tabIndex)); }
    Ref<PopupTab> getTab(int tabIndex) const; // absent outside
    const Ref<PopupTab>& currentTab() const { return currentTab_; }

private:
    void onStatusChanged(const Ref<PopupTab>& tab);

    std::vector<Ref<PopupTab>> tabs_;
    Ref<PopupTab> currentTab_;
};

}
