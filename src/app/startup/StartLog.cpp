/*
 * Collects times in static fields from begin() until onLobby() writes them out; each Part adds
 * itself when it is destroyed.
 */
#include "app/startup/StartLog.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Text.h"

namespace game {

void StartLog::begin() {
    firstPicture_ = 0;
    longWaits_.clear();
}

void StartLog::onFirstPicture() { firstPicture_ = Stopwatch::sinceLaunch(); }

void StartLog::onLobby() {
    DebugConsole::log(Text::format("Start: first picture after {0:0.00} s, lobby after {1:0.00} s{2}",
                                   firstPicture_, Stopwatch::sinceLaunch(), longWaits_));
}

StartLog::Part::~Part() {
    // A part named "ads" that took 0.3 seconds adds "; ads 0.30 s"; one of 0.04 adds nothing.
    if (double seconds = time_.seconds(); seconds > longWait)
        longWaits_ += Text::format("; {0} {1:0.00} s", name_, seconds);
}

}
