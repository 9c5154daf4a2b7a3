// What a person of the island does, one action after the other.
#pragma once

#include "dialogue/IsoActionParams.h"

namespace game {

struct IsoActionSequence {
    std::string sequenceName = {};  // for logs, and to tell sequences apart
    std::string performerName = {}; // who does it
    std::string delay = {}, endMessage = {};
    int duration = 0;
    bool skipEnableCheck = false; // also a person who isn't there
    std::vector<IsoActionParams> actions = {};

    static IsoActionSequence createMoveToTileActionSequence(std::string performerName, int x, int y) {
        return {.sequenceName = "isoAliveMoveToTile",
                .performerName = std::move(performerName),
                .actions = {IsoActionParams::createMoveToTileActionParams(x, y)}};
    }
    static IsoActionSequence createTeleportToTileActionSequence(std::string performerName, int x, int y,
                                                                float direction) {
        return {.sequenceName = "isoAliveTeleportToTile",
                .performerName = std::move(performerName),
                .actions = {IsoActionParams::createTeleportToTileActionParams(x, y, direction)}};
    }
    static void describe(Describe<IsoActionSequence>&);
};

}
