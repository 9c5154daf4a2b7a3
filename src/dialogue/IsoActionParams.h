// One thing that a person of the island does. Which fields count depends on the type.
#pragma once

#include "core/game.h"
#include "engine/base/Describe.h"

namespace game {

// The numbers are stored.
enum class IsoActionType {
    Animate = 0,
    Move = 1,
    Rotate = 2,
    TeleportOnTile = 4,
    Cancel = 6,
    SwitchRig = 9,
    SwitchToDefaultRig = 10,
    SetAnimBool = 11,
    CrossFade = 12,
    Wait = 13,
};

struct IsoActionParams {
    IsoActionType actionType = IsoActionType::Animate;
    int x = 0, y = 0;                             // the tile
    int randomRadiusMin = 0, randomRadiusMax = 0; // both above 0: any tile so far away
    float time = 0;                               // of a cross-fade, in seconds
    bool isWaitExitAnimation = false;
    float waitingTime = 0;    // seconds
    float direction = 0;      // degrees about the vertical axis, in the end
    std::string trigger = {}; // or the name of a rig, a flag or a state
    std::string barkGroup = {};
    bool boolParam = false;

    static IsoActionParams createMoveToTileActionParams(int x, int y) {
        return {.actionType = IsoActionType::Move, .x = x, .y = y, .direction = 180};
    }
    // The person walks there.
    static IsoActionParams createTeleportToTileActionParams(int x, int y, float direction) {
        return {.actionType = IsoActionType::Move, .x = x, .y = y, .direction = direction};
    }
    static void describe(Describe<IsoActionParams>&);
};

}
