// What a player does with buttons and popups, in a level and on the island.
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/scenarios/Visit.h"
#include "lobby/states/IImageSelectUI.h"
#include "tools/debug/Obstacles.h"
#include "ui/popups/IPopupManager.h"
#include "ui/popups/PopupsList.h"

namespace game {

namespace {

class WaitAct : public Act {
public:
    WaitAct() : Act("wait", "lets so many seconds pass, wherever the game is") { takes("seconds", seconds_); }
    // The seconds are only reported here. Nothing in this class counts them, and begin() has
    // nothing to do.
    double sight() const override { return seconds_; }
    void begin() override {}
    static void describe(Describe<WaitAct>&);

private:
    double seconds_ = 0;
};

class PressAct : public Act {
public:
    PressAct() : Act("press", "the button of that name, once it takes touches") { takes("button", button_); }
    // An empty text means that nothing is in the way. begin() looks for the button again and uses
    // it without a check, so it may only follow an empty answer from here.
    std::string obstacle() const override { return findButton(button_) ? "" : whyNotPressed(button_); }
    void begin() override { Input::simulate().tap(findButton(button_)->node()); }
    static void describe(Describe<PressAct>&);

private:
    std::string button_;
};

std::vector<std::string> popupNames() {
    std::vector<std::string> names;
    for (auto& popup : PopupsList::instance()->popupsInfo) names.push_back(popup.link.shortName);
    return names;
}

class OpenAct : public Act {
public:
    OpenAct() : Act("open", "a popup, such as QuestionPopup, with its arguments") {
        takes("popup", popup_, popupNames);
        takes("arguments", arguments_);
    }
    std::string obstacle() const override { return whyGameIsBusy(); }
    void begin() override {
        // Holds its own copy of the arguments, so it stays valid however late the popup opens,
        // even if the act is gone by then.
        auto init = [arguments = arguments_](const Ref<Popup>& popup) {
            popup->objectiveInit(PopupArguments(arguments.begin(), arguments.end()));
        };
        D::i<IPopupManager>()->openPopup(popup_, {.opened = init});
    }
    static void describe(Describe<OpenAct>&);

private:
    std::string popup_;
    std::vector<std::string> arguments_;
};

class CloseAct : public Act {
public:
    CloseAct() : Act("close", "the popup on top") {}
    std::string obstacle() const override { return top() ? "" : "no popup is open"; }
    void begin() override { D::i<IPopupManager>()->closePopup(top()); }
    static void describe(Describe<CloseAct>&);

private:
    // Without a popup manager this is null, so obstacle() answers the same as when no popup is
    // open, and begin() isn't to be called.
    static Ref<Popup> top() {
        auto popups = D::i<IPopupManager>();
        return popups ? popups->activePopup() : nullptr;
    }
};

// Spreads one gesture over several frames: begin() does nothing, and step() presses, drags and
// releases by the number of the frame.
class PushAct : public Act {
public:
    PushAct() : Act("push", "moves a finger from one point of the screen to another, in pixels") {
        takes("from", from_);
        takes("to", to_);
    }
    int reaching() const override { return 2; }
    // One frame more than the way itself, for the release: 17 with a way of 16.
    int lasting() const override { return way_ + 1; }
    void begin() override {}
    void step(int frame) override {
        auto& input = Input::simulate();
        if (frame == 1) input.press(from_);
        // Frame 1 has pressed at from_, so the drag covers frames 2 to 16. Frame 2 is 1/15 of the
        // way along and frame 16 is 15/15, exactly at to_. From 0 to 150 pixels that makes steps
        // of 10.
        if (frame > 1 && frame <= way_)
            input.drag(from_ + (to_ - from_) * (float(frame - 1) / float(way_ - 1)));
        if (frame == way_ + 1) input.release();
    }
    static void describe(Describe<PushAct>&);

private:
    // Must be 2 at least, since step() divides by way_ - 1.
    static constexpr int way_ = 16; // frames
    Vec2 from_, to_;
};

class VisitAct : public Act {
public:
    VisitAct() : Act("visit", "the island opens as many windows by itself as on another visit") {}
    std::string obstacle() const override { return whyGameIsBusy(); }
    void begin() override { Visit::instance()->begin(); }
    static void describe(Describe<VisitAct>&);
};

class GoldAct : public Act {
public:
    GoldAct() : GoldAct("gold", "leaves the player with so much of it", "gold") {}
    std::string obstacle() const override { return whyGameIsBusy(); }
    // The wallet takes changes, not totals, so the difference is added: for 100 with a balance of
    // 30 it is 70, with a balance of 250 it is -150.
    void begin() override { PlayerWallet::add(resource_, amount_ - PlayerWallet::of(resource_)->balance()); }
    static void describe(Describe<GoldAct>&);

protected:
    // For acts that differ only in name, help and resource, as LivesAct does. The amount is
    // declared here once for them all.
    GoldAct(const std::string& name, const std::string& help, const char* resource)
        : Act(name, help), resource_(resource) {
        takes("amount", amount_);
    }

private:
    // Only the pointer is kept, so the text must outlive the act, as a string literal does.
    const char* resource_;
    int amount_ = 0;
};

class LivesAct : public GoldAct {
public:
    LivesAct() : GoldAct("lives", "leaves the player with so many", "life") {}
    static void describe(Describe<LivesAct>&);
};

class ChooseLookAct : public Act {
public:
    ChooseLookAct() : Act("choose", "how a thing of the island looks, such as hut") {
        takes("thing", thing_);
    }
    // Asks from the outside in: first the island, then the thing and its present state, and last
    // whether the game is busy. A thing that isn't found gets the same answer as one whose state
    // the player can't select.
    std::string obstacle() const override {
        auto island = S::di<IsoFieldController>();
        if (!island) return "the island isn't there";
        auto thing = island->getIsoFieldObjectByName(thing_).as<AbstractIsoStaticObject>();
        auto* look = thing ? thing->currentStateSilent() : nullptr;
        return look && look->isSelectableByPlayer ? whyGameIsBusy() : thing_ + " has no looks yet";
    }
    void begin() override { S::di<IImageSelectUI>()->show(thing_, 0, {}); }
    static void describe(Describe<ChooseLookAct>&);

private:
    std::string thing_;
};

DESCRIBE(PushAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(VisitAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(GoldAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(LivesAct) { d.base<GoldAct>().creates<Act>(); }
DESCRIBE(ChooseLookAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(WaitAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(PressAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(OpenAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(CloseAct) { d.base<Act>().creates<Act>(); }

}

}
