// What a build knows of the editor's servers that somebody else runs: content/bundles/tools/EditorServers.asset.yaml. No build
// for players has it.
#pragma once

#include "engine/assets/Assetlet.h"
#include "tools/editor/server/ServerApiSettings.h"

namespace game::editor {

class EditorServers : public Assetlet {
public:
    ServerApiSettings release;

    static void describe(Describe<EditorServers>&);
};

}
