// What the editor of the quests' canvas goes by.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "dialogue/database/DialogueDatabase.h"

namespace game {

class IsoEditorConstantsAndDefines : public SingletonAssetlet<IsoEditorConstantsAndDefines> {
public:
    // The const char is shared by all three names, but each needs its own star to be a pointer.
    static constexpr const char *baseAssetName = "ruxa_quests_canvas",
                                *canvasBackupsFolder = "QuestCanvasBackups", *canvasesPath = "/_Project";

    enum class EventNames { KEY_EVENT, BOOST_EVENT, BUSINESS_EVENT, TIME_EVENT, CUSTOM_EVENT };
    // The values count from 0 in this order, so BAILER_BOOST is 4; a new one put before it would
    // make it 5.
    enum class EventArgs {
        SHOP_KEY,
        PLAY_KEY,
        SETTINGS_KEY,
        QUESTS_KEY,
        BAILER_BOOST,
        COLOR_BOMB_BOOST,
        HAMMER_BOOST,
    };

    Ref<parlivo::DialogueDatabase> mainDb; // the one that is edited

    static void describe(Describe<IsoEditorConstantsAndDefines>&);
};

}
