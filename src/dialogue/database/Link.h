// Leads from one entry of a conversation to another one, of the same or of another conversation.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game::parlivo {

// What has the higher priority is asked first; the lower ones count only when nothing higher fits.
enum class ConditionPriority { Low, BelowNormal, Normal, AboveNormal, High };

struct Link {
    int originConversationID = 0, originDialogueID = 0;
    int destinationConversationID = 0, destinationDialogueID = 0;
    bool isConnector = false;
    ConditionPriority priority = ConditionPriority::Normal;

    static void describe(Describe<Link>&);
};

}
