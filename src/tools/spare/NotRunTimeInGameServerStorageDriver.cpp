/*
 * Climbs from the selector in the filter to its level and that level's episode, whose ids the path
 * needs. Each step passes a null on, so one check at the end covers them all.
 */
#include "tools/spare/NotRunTimeInGameServerStorageDriver.h"

#include "models/catalogue/InGameSelectorModel.h"

namespace game::editor {

void NotRunTimeInGameServerStorageDriver::beginLoadData(const ModelFilters& wanted, Action<Value> answer) {
    auto filter = wanted.find(&Type::of<InGameModel>());
    auto* owner = filter == wanted.end() ? nullptr : filter->second.peek<std::shared_ptr<GEModel>>();
    auto selector = owner ? std::dynamic_pointer_cast<InGameSelectorModel>(*owner) : nullptr;
    auto level = selector ? selector->level.lock() : nullptr;
    auto episode = level ? level->episode() : nullptr;
    if (!episode) return answer(Value()); // the server has no other way there
    // Season 2, episode 5, level 31 and selector 7 give
    // "/season/2/episode/5/level/31/level-adaptation/7?withIngameData=1". The question mark is
    // needed, since ask appends "&login=".
    answer(ask(Text::format("/season/{0}/episode/{1}/level/{2}/level-adaptation/{3}?withIngameData=1",
                            episode->seasonId(), episode->id, level->id, selector->id)));
}

}
