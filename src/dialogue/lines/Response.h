// An answer that the player may choose, or the line that follows by itself.
#pragma once

#include "dialogue/database/DialogueEntry.h"
#include "dialogue/lines/FormattedText.h"

namespace game {

struct Response {
    FormattedText formattedText;
    std::shared_ptr<parlivo::DialogueEntry> destinationEntry;
    bool enabled = true; // false: shown, but can't be chosen
};

struct SelectedResponseEventArgs {
    std::shared_ptr<Response> response; // null: none was chosen, the conversation ends

    std::shared_ptr<parlivo::DialogueEntry> destinationEntry() const {
        return response ? response->destinationEntry : nullptr;
    }
};

}
