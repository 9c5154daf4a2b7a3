// A menu of a level while which the board and its tools rest, until one of its own has done its work.
#pragma once

#include "engine/base/Lock.h"
#include "tools/debug/DebugToolsList.h"

namespace game {

class IngameDebugToolsList : public DebugToolsList {
public:
    void showMenu() override;
    void close() override;
    void onToolUsed() override { locks_.clear(); }
    static void describe(Describe<IngameDebugToolsList>&);

private:
    std::vector<Lock> locks_;
};

}
