/*
 * Turns a text into acts of a player and performs them one after another in the running level. The
 * constructor reads and checks the whole text, so a word that can't be read is found before the
 * first act. Then play() has to be called once a frame: it plays the touches of the current act
 * and begins the next one when they are over. The marks frame_, reached_ and end_ count calls of
 * play(), not seconds.
 */
#include "main/PlayScript.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/session/FMInGameCycleController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

constexpr double sight = 0.5; // seconds for which a player sees what is there before the next act

// The frames after its beginning in which an act presses, drags and releases; the last one counts as its moment.
const std::map<std::string, std::vector<int>> gestures{
    {"swap", {0, 1, 2}}, {"pull", {0, 1, 21}}, {"tap", {0}}, {"fire", {0, 8}}, {"bring", {0, 30, 50}}};

// False without a level, too, so an act that needs the board waits until there is one.
bool isBoardAtRest() {
    auto session = S::di<FMInGameCycleController>();
    return session && session->isUserInterventionAwaiting() && !session->isSomethingHappening() &&
           !session->canSomethingHappen();
}

Ref<Button> findButton(const std::string& name) {
    for (auto& button : Scenes::findAll<Button>())
        if (button->node()->name == name && button->isUsable()) return button;
    return nullptr;
}

}

PlayScript::PlayScript(const std::string& text) {
    for (const std::string& part : Text::split(text, ";")) {
        if (Text::trim(part).empty()) continue;
        std::istringstream words(part);
        Act act;
        words >> act.what;
        bool isGood = act.what != "bring" || words >> act.name;
        if (gestures.contains(act.what)) {
            for (std::string place; words >> place;) {
                auto numbers = Text::split(place, ",");
                auto column = Text::parse<int>(numbers.front()), row = Text::parse<int>(numbers.back());
                // "4" and "4,x" fail here; the zeros put in for them below go no further, as the
                // whole part is refused.
                isGood = isGood && numbers.size() == 2 && column && row;
                // "4,3" becomes 3, 2.
                act.places.push_back({float(column.value_or(0) - 1), float(row.value_or(0) - 1)});
            }
            isGood = isGood && act.places.size() == (act.what == "swap" || act.what == "pull" ? 2u : 1u);
        } else if (act.what == "wait") {
            isGood = bool(words >> act.seconds) && (words >> std::ws).eof();
        } else if (act.what == "press" || act.what == "give" || act.what == "open") {
            isGood = bool(words >> act.name);
            for (std::string word; words >> word;) act.arguments.push_back(word);
            // Only popups take arguments, so a second word after "press" or "give" spoils the act.
            isGood = isGood && (act.what == "open" || act.arguments.empty());
        } else {
            isGood = act.what == "close" && (words >> std::ws).eof();
        }
        if (!isGood) throw Error("no player can \"" + Text::trim(part) + "\"; wanted \"swap 4,4 5,4\"");
        acts_.push_back(act);
    }
}

void PlayScript::play() {
    ++frame_;
    // Comes before a new act begins, whose touches are written for the frames from the next one
    // on.
    touches_.play(frame_);
    // An act that isn't ready stays the next one and is asked again in the following frame.
    if (frame_ > end_ && next_ < acts_.size() && begin(acts_[next_])) ++next_;
}

bool PlayScript::begin(const Act& act) {
    auto popups = D::i<IPopupManager>();
    Ref<Button> button = act.what == "press" ? findButton(act.name) : nullptr;
    Ref<Popup> popup = act.what == "close" && popups ? popups->activePopup() : nullptr;
    double patience = act.what == "wait" ? act.seconds : sight;
    // Pressing needs a usable button and closing an open popup; touches, "give" and "open" need
    // the board at rest.
    bool isReady = act.what == "wait" || button || popup ||
                   (act.what != "press" && act.what != "close" && isBoardAtRest());
    // Readiness must last without a break: when it is lost, the half second starts anew. "wait
    // 1.5" is ready from its first call and is over in the first frame at least 1.5 seconds later.
    if (!isReady)
        readySince_ = -1;
    else if (readySince_ < 0)
        readySince_ = Time::real();
    if (!isReady || Time::real() - readySince_ < patience) return false;
    readySince_ = -1;
    // An act without touches is done in this very frame; touch() moves both marks further.
    reached_ = end_ = frame_;
    if (button) Input::simulate().tap(button->node());
    if (popup) popups->closePopup(popup);
    if (act.what == "open") {
        PopupArguments arguments(act.arguments.begin(), act.arguments.end());
        popups->openPopup(
            act.name, {.opened = [arguments](const Ref<Popup>& popup) { popup->objectiveInit(arguments); }});
    }
    if (act.what == "give") give(act.name);
    if (!act.places.empty()) touch(act);
    return true;
}

void PlayScript::give(const std::string& resource) {
    auto boost = S::di<BoostSwitcher>()->boostFor(resource);
    if (!boost) throw Error("no boost is paid for with " + resource);
    boost->activate();
}

void PlayScript::touch(const Act& act) {
    auto& frames = gestures.at(act.what);
    auto& grid = *S::di<FMInGameCycleController>()->grid();
    std::vector<Vec2> points;
    for (Vec2 place : act.places) {
        auto position = grid.globalGetCellPositionForced(int(place.x), int(place.y));
        if (!position) throw Error(Text::format("the board has no {0},{1}", place.x + 1, place.y + 1));
        Vec3 point = Camera::main()->worldToScreen(position->node()->position());
        points.push_back({point.x, point.y});
    }
    // The button is where the pull starts and the cell where it ends, so the one place of the act
    // becomes two points.
    if (act.what == "bring")
        points.insert(points.begin(), InputScript::locate(*findButton(act.name)->node()));
    std::string text;
    // One frame is added because touches_ has already played frame_: a swap begun in frame 10
    // presses in 11, drags in 12 and releases in 13.
    auto add = [&](int frame, const char* what, Vec2 point) {
        text += Text::format("{0} {1} {2} {3}\n", frame_ + frame + 1, what, point.x, point.y);
    };
    if (points.size() == 2) {
        add(frames[0], "press", points[0]);
        // "bring" goes a thirtieth of the way in each of 30 frames; the others jump to the end in
        // one.
        int steps = act.what == "bring" ? frames[1] : 1;
        for (int i = 1; i <= steps; ++i)
            add(frames[1] - steps + i, "drag",
                points[0] + (points[1] - points[0]) * (float(i) / float(steps)));
        text += Text::format("{0} release\n", frame_ + frames[2] + 1);
        reached_ = frame_ + frames[1] + 1;
    } else {
        for (int frame : frames) add(frame, "tap", points[0]);
        reached_ = frame_ + frames.back() + 1;
    }
    // Later than reached_, so that the release is over, too: for the swap begun in frame 10
    // reached_ is 12 and end_ 13, and the next act can begin in 14.
    end_ = frame_ + frames.back() + 1;
    touches_ = TouchScript(text);
}

}
