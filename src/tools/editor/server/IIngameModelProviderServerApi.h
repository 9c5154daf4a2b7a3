// Where the boards of levels come from. The answer has a board under "ingame_data".
#pragma once

#include "tools/editor/server/ServerJSONResponse.h"

namespace game::editor {

class IIngameModelProviderServerApi {
public:
    virtual ~IIngameModelProviderServerApi() = default;
    virtual void loadLvl(int lvlId, ServerJSONResponse::Callback cb) = 0;
    virtual void loadLvlBySelector(int inGameModelSelectorId, ServerJSONResponse::Callback cb) = 0;
};

}
