/*
 * Names the parts of a link for Describe: both ends, each as a conversation id with an entry id,
 * and the priority.
 */
#include "dialogue/database/Link.h"

#include "engine/base/Describe.h"

namespace game::parlivo {

// Listed from lowest to highest, as in the enum.
DESCRIBE_ENUM(ConditionPriority, Low, BelowNormal, Normal, AboveNormal, High);

DESCRIBE(Link) {
    d.space("Parlivo");
    d.field("originConversationID", &Link::originConversationID);
    d.field("originDialogueID", &Link::originDialogueID);
    d.field("destinationConversationID", &Link::destinationConversationID);
    d.field("destinationDialogueID", &Link::destinationDialogueID);
    d.field("isConnector", &Link::isConnector);
    d.field("priority", &Link::priority);
}

}
