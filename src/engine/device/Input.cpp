#include "engine/device/Input.h"

#include "engine/device/InputScript.h"

namespace engine {

namespace {

using Kind = InputEvent::Kind;

struct State {
    std::vector<InputEvent> coming;
    std::vector<Touch> touches;
    std::set<Key> keys, newKeys;
    std::set<std::string> buttons;
    std::string typed;
    Vec2 pointer, wheel;
    bool hasMouse = false, hasTouch = false, isPointerShown = true;
    InputScript script;
} state;

Touch* touchOf(int finger) {
    auto found = std::find_if(state.touches.begin(), state.touches.end(),
                              [&](Touch& touch) { return touch.finger == finger; });
    return found == state.touches.end() ? nullptr : &*found;
}

bool hasEnded(const Touch& touch) {
    return touch.phase == Touch::Phase::Ended || touch.phase == Touch::Phase::Cancelled;
}

void move(Touch& touch, Vec2 point) {
    touch.movement += point - touch.position;
    touch.position = point;
    if (touch.phase == Touch::Phase::Stationary) touch.phase = Touch::Phase::Moved;
}

// False when the event has to wait for the next frame, so that a quick touch still shows where it began.
bool take(const InputEvent& event) {
    Touch* touch = touchOf(event.finger);
    switch (event.kind) {
    case Kind::Press:
        // Still down: its release got lost, or mouse and finger are at work together.
        if (touch && touch->phase != Touch::Phase::Began && !hasEnded(*touch))
            touch->phase = Touch::Phase::Cancelled;
        if (touch) return false;
        state.touches.push_back({event.finger, Touch::Phase::Began, event.point, {}, false});
        break;
    case Kind::Move:
        if (touch && touch->phase == Touch::Phase::Began) return false;
        if (touch && !hasEnded(*touch)) move(*touch, event.point);
        break;
    case Kind::Release:
    case Kind::Cancel:
        if (!touch || hasEnded(*touch)) break;
        if (touch->phase == Touch::Phase::Began) return false;
        if (event.kind == Kind::Release) move(*touch, event.point);
        touch->phase = event.kind == Kind::Release ? Touch::Phase::Ended : Touch::Phase::Cancelled;
        break;
    case Kind::KeyDown:
        if (state.keys.insert(event.key).second) state.newKeys.insert(event.key);
        break;
    case Kind::KeyUp:
        if (state.newKeys.contains(event.key)) return false;
        state.keys.erase(event.key);
        break;
    case Kind::Wheel:
        state.wheel += event.point;
        break;
    case Kind::Text:
        if (!state.newKeys.empty()) return false; // whoever reads both takes the text first
        state.typed += event.text;
        break;
    }
    if (event.kind < Kind::Cancel && event.finger == 0) state.pointer = event.point;
    (event.isMouse ? state.hasMouse : state.hasTouch) |= event.kind < Kind::Cancel;
    return true;
}

// A tap on a button that seems dead is tapped again and again, and must not buy whatever lies there by the time the game goes on.
void forgetWhatPilesUp() {
    constexpr int most = 2; // touches of a finger that may wait
    std::map<int, int> waiting;
    std::erase_if(state.coming, [&](const InputEvent& event) {
        if (event.kind > Kind::Cancel) return false;
        return (waiting[event.finger] += event.kind == Kind::Press) > most;
    });
}

}

void Input::reset() { state = {}; }
void Input::add(InputEvent event) {
    if (event.kind == Kind::Cancel) // also what it did since the last frame
        std::erase_if(state.coming, [&](const InputEvent& earlier) {
            return earlier.kind <= Kind::Cancel && earlier.finger == event.finger;
        });
    state.coming.push_back(std::move(event));
}

void Input::advance() {
    std::erase_if(state.touches, hasEnded);
    for (Touch& touch : state.touches) {
        touch.phase = Touch::Phase::Stationary;
        touch.movement = {};
    }
    state.newKeys.clear();
    state.typed.clear();
    state.wheel = {};
    forgetWhatPilesUp();
    // An event that waits holds back the later ones of its finger or of the keyboard; and text waits for a touch, which may
    // choose its field.
    auto isTyped = [](const InputEvent& event) {
        return event.kind == Kind::KeyDown || event.kind == Kind::KeyUp || event.kind == Kind::Text;
    };
    std::vector<InputEvent> later;
    for (InputEvent& event : std::exchange(state.coming, {})) {
        bool mustWait = std::any_of(later.begin(), later.end(), [&](const InputEvent& other) {
            return (other.finger == event.finger && other.key == event.key) ||
                   (isTyped(other) && isTyped(event));
        });
        if (mustWait || !take(event)) later.push_back(std::move(event));
    }
    state.coming.insert(state.coming.begin(), later.begin(), later.end());
}

void Input::claim(int finger) {
    if (Touch* touch = touchOf(finger)) touch->onUi = true;
}

const std::vector<Touch>& Input::touches() { return state.touches; }
Vec2 Input::pointer() { return state.pointer; }
bool Input::isDown() { return touchOf(0) && !hasEnded(*touchOf(0)); }
bool Input::wentDown() { return touchOf(0) && touchOf(0)->phase == Touch::Phase::Began; }
bool Input::wentUp() { return touchOf(0) && hasEnded(*touchOf(0)); }
bool Input::hasMouse() { return state.hasMouse; }
bool Input::hasTouch() { return state.hasTouch; }
void Input::showPointer(bool shown) { state.isPointerShown = shown; }
bool Input::isPointerShown() { return state.isPointerShown; }

bool Input::key(Key key) { return state.keys.contains(key); }
bool Input::keyWentDown(Key key) { return state.newKeys.contains(key); }
const std::string& Input::typed() { return state.typed; }
Vec2 Input::wheel() { return state.wheel; }

bool Input::button(int number) { return number == 0 ? isDown() : button("mouse " + std::to_string(number)); }
bool Input::button(const std::string& name) { return state.buttons.contains(name); }
void Input::setButton(const std::string& name, bool down) {
    if (down)
        state.buttons.insert(name);
    else
        state.buttons.erase(name);
}

float Input::axis(const std::string& name) {
    if (name == "Horizontal") return float(key(Key::Right)) - float(key(Key::Left));
    if (name == "Vertical") return float(key(Key::Up)) - float(key(Key::Down));
    return 0;
}

InputScript& Input::simulate() { return state.script; }

}
