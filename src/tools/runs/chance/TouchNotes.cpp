/*
 * Turns each frame's touches, Back key and times away into lines that begin with the frame's
 * number.
 */
#include "tools/runs/chance/TouchNotes.h"

#include "engine/base/Text.h"
#include "engine/device/Input.h"

namespace game {

void TouchNotes::look(int frame) {
    using Phase = Touch::Phase;
    for (auto& touch : Input::touches()) {
        // A resting finger changes nothing, so it gets no line.
        if (touch.phase == Phase::Stationary) continue;
        bool isOver = touch.phase == Phase::Ended || touch.phase == Phase::Cancelled;
        std::string act = isOver ? "release" : touch.phase == Phase::Began ? "press" : "drag";
        text_ += Text::format("{0} {1}", frame, act);
        if (!isOver) text_ += Text::format(" {0:0} {1:0}", touch.position.x, touch.position.y);
        // Finger 0 goes unnamed: "12 press 300 450" is its line, and "12 press 300 450 1" that of
        // finger 1.
        text_ += touch.finger ? Text::format(" {0}\n", touch.finger) : "\n";
    }
    if (Input::keyWentDown(Key::Back)) text_ += Text::format("{0} back\n", frame);
}

void TouchNotes::onPutAway(int frame, double seconds) {
    text_ += Text::format("{0} away {1:0}\n", frame, seconds);
}

}
