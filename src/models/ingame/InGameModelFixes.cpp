#include "models/ingame/InGameModelFixes.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/TypeName.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

namespace {

template<class T, class Model>
std::vector<std::shared_ptr<T>> allOf(const std::vector<std::shared_ptr<Model>>& models) {
    std::vector<std::shared_ptr<T>> found;
    for (auto& model : models)
        if (auto one = std::dynamic_pointer_cast<T>(model)) found.push_back(one);
    return found;
}

// Whether there was a block with the view.
template<class Change> bool forView(InGameModel& level, std::string_view view, const Change& change) {
    bool found = false;
    for (auto& block : level.BlockBank)
        if (block->View == view) change(*block), found = true;
    return found;
}

template<class T>
std::shared_ptr<BlockModel> bonusBlock(const char* type, const char* view, int lifeCount, int radius = 0) {
    auto block = std::make_shared<T>();
    block->Type = type;
    block->View = view;
    block->Dynamic = block->DamageByPass = true;
    block->LifeCount = lifeCount;
    block->MinBlockInMatch3 = 3;
    if constexpr (std::derived_from<T, BombBlockModel>) block->Radius = radius;
    return block;
}

bool addMissingBombModels(InGameModel& level) {
    auto rock = std::make_shared<BlockModel>();
    rock->Type = "rockBlock";
    rock->View = "rockBlockView3";
    rock->LifeCount = 2;
    rock->MinBlockInMatch3 = 3;
    int largest = -1;
    for (auto& block : level.BlockBank) largest = std::max(largest, block->Id);
    bool changed = false;
    for (auto& block :
         {bonusBlock<MulticolorBlockModel>("multicolorBlock", "multicolorBlock", 1),
          bonusBlock<MulticolorBlockModel>("fireworkBlock", "fireworkBlockView", 1),
          bonusBlock<BigBombBlockModel>("bigBombBlock", "bigBombBlockView", 0, 2),
          bonusBlock<TntBombBlockModel>("tntBombBlock", "tntBombBlockView", 0, 3),
          bonusBlock<BigTntBombBlockModel>("bigTntBombBlock", "bigTntBombBlockView", 0, 4), rock}) {
        if (level.GetBlockModel(block->View)) continue;
        block->Id = ++largest;
        level.BlockBank.push_back(block);
        changed = true;
    }
    return changed;
}

// The chances of a generator's first layer add up to 1.
bool normaliseFirstLayer(InGameModel& level) {
    constexpr float tolerance = 0.001f;
    bool changed = false;
    for (auto& generator : allOf<BlockGeneratorCellModel>(level.CellBank)) {
        std::vector<std::shared_ptr<GenerationRulesModel>> rules;
        for (int id : generator->GenerationRules)
            if (auto rule = InGameModel::ById(level.GenerationRulesModels, id)) rules.push_back(rule);
        if (rules.empty()) continue;
        int first = (*std::ranges::min_element(rules, {}, &GenerationRulesModel::LayerId))->LayerId;
        std::erase_if(rules, [&](auto& rule) { return rule->LayerId != first; });
        float sum = 0;
        for (auto& rule : rules) sum += rule->Chance;
        if (std::abs(sum - 1) <= tolerance) continue;
        if (sum <= 0) {
            DebugConsole::Log("a generator's chances are all 0, so it makes nothing", LogType::Warning);
            continue;
        }
        for (auto& rule : rules) rule->Chance /= sum;
        changed = true;
    }
    return changed;
}

bool removeEmptyGenerators(InGameModel& level) {
    for (auto& generator : allOf<BlockGeneratorCellModel>(level.CellBank)) {
        if (!generator->GenerationRules.empty()) continue;
        std::erase(level.CellBank, generator);
        for (auto& position : level.CellPositionModels)
            if (auto found = std::ranges::find(position->CellStack, generator->Id);
                found != position->CellStack.end())
                position->CellStack.erase(found);
    }
    return true;
}

// Goals that are bombs with a fuse come often enough.
bool raiseTntChance(InGameModel& level) {
    constexpr float least = 0.15f;
    std::set<int> bombs;
    for (const char* view : {"redTnt", "blueTnt", "yellowTnt", "purpleTnt", "greenTnt", "cyanTnt"})
        forView(level, view, [&](const BlockModel& block) { bombs.insert(block.Id); });
    auto holdsBomb = [&](const std::vector<int>& ids) {
        return std::ranges::any_of(ids, [&](int id) { return bombs.contains(id); });
    };
    auto goals = allOf<BlockWinConditionModel>(level.WinConditionModels);
    if (std::ranges::none_of(goals, [&](auto& goal) { return holdsBomb(goal->TargetBlocks); })) return false;
    for (auto& rule : level.GenerationRulesModels)
        if (holdsBomb(rule->Blocks)) rule->Chance = std::max(rule->Chance, least);
    return true;
}

bool setBlockParameters(InGameModel& level) {
    for (auto& strip : allOf<StripBlockModel>(level.BlockBank)) {
        bool isVertical = std::dynamic_pointer_cast<VlineBlockModel>(strip) != nullptr;
        if (!isVertical && !std::dynamic_pointer_cast<HlineBlockModel>(strip)) continue;
        strip->StripeWidth = 1;
        strip->IsVertical = isVertical;
    }
    for (const char* view : {"pearl", "pearl2"})
        forView(level, view, [](BlockModel& block) { block.DamageByPass = false; });
    return true;
}

// Rules that make special goals stop when the board holds enough of them.
bool setStopConditions(InGameModel& level) {
    if (!level.LimitTargetGeneration) return false;
    std::set<int> special;
    for (auto& goal : allOf<BlockWinConditionModel>(level.WinConditionModels))
        for (int id : goal->TargetBlocks)
            if (auto block = level.GetBlockModelByID(id); block && !block->IsBasicColored())
                special.insert(id);
    bool changed = false;
    for (auto& rule : level.GenerationRulesModels) {
        auto found = std::ranges::find_if(rule->Blocks, [&](int id) { return special.contains(id); });
        if (found == rule->Blocks.end()) continue;
        rule->StopGenerationCondition = *found;
        changed = true;
    }
    return changed;
}

// Shields and boxes are hurt by their own colour.
bool colourNearBurstBlocks(InGameModel& level) {
    static constexpr std::pair<std::string_view, int> colours[] = {
        {"blue", 32},    {"green", 64},  {"purple", 128}, {"red", 256},
        {"yellow", 512}, {"cyan", 1024}, {"orange", 1024}};
    bool changed = false;
    for (auto& block : allOf<DamageOnNearBurstBlockModel>(level.BlockBank)) {
        auto is = [&](std::string_view colour, std::string_view thing) {
            return block->View == std::string(colour) + std::string(thing);
        };
        for (auto [colour, bits] : colours) {
            bool isShield = colour != "orange" && is(colour, "_shield");
            bool isBox =
                colour != "cyan" && (is(colour, "_box_1") || is(colour, "_box_2") || is(colour, "_box_3"));
            if (!isShield && !isBox) continue;
            block->IsDamageOnNearBurstLinkBit = bits;
            changed = true;
        }
    }
    return changed;
}

// The rarest colour that is no goal gives way to the tournament's block.
bool placeTournamentBlock(InGameModel& level) {
    auto tournament = D::I<ICollectTournament>();
    std::string view = tournament ? tournament->TargetBlockView() : "";
    if (view.empty() || level.GetBlockModel(view)) return false;
    auto target = std::dynamic_pointer_cast<BlockModel>(InGameModelsCollection::Instance().GetModel(view));
    if (!target) throw Error("the tournament's block " + view + " is unknown");

    auto isGoal = [&](int id) {
        return std::ranges::any_of(level.WinConditionModels, [&](auto& goal) {
            auto* blocks = dynamic_cast<BlockWinConditionModel*>(goal.get());
            return blocks && blocks->Type == "get some block" && blocks->TargetBlock == id;
        });
    };
    std::ranges::stable_sort(level.GenerationRulesModels, {}, &GenerationRulesModel::Chance);
    std::set<int> candidates;
    float rarest = 0;
    for (auto& rule : level.GenerationRulesModels) {
        if (candidates.empty()) rarest = rule->Chance;
        if (rule->Chance != rarest) break;
        for (int id : rule->Blocks)
            if (auto block = level.GetBlockModelByID(id); block && block->IsBasicColored() && !isGoal(id))
                candidates.insert(id);
    }
    std::shared_ptr<BlockModel> chosen;
    for (auto& block : level.BlockBank)
        if (candidates.contains(block->Id)) chosen = block;
    if (!chosen) return false;

    int oldColour = std::exchange(chosen->LinkBit, target->LinkBit);
    chosen->View = view;
    for (auto& block : level.BlockBank) {
        if (block == chosen || oldColour == 0) continue;
        auto* shield = dynamic_cast<DamageOnNearBurstBlockModel*>(block.get());
        bool isShield = shield && shield->IsDamageOnNearBurstLinkBit == oldColour;
        if (!isShield && block->LinkBit != oldColour) continue;
        std::string counterpart =
            InGameModelsCollection::Instance().GetFixedBlockModelView(*block, target->LinkBit);
        if (counterpart.empty()) continue;
        block->View = counterpart;
        (isShield ? shield->IsDamageOnNearBurstLinkBit : block->LinkBit) = target->LinkBit;
    }
    return true;
}

bool nameGenerators(InGameModel& level) {
    bool changed = false;
    for (auto& generator : allOf<BlockGeneratorCellModel>(level.CellBank))
        if (generator->View.empty()) generator->View = "blockGeneratorCell", changed = true;
    return changed;
}

}

const std::vector<InGameModelFixController::InGameModelFix>& InGameModelFixController::LoadTimeFixes() {
    static const std::vector<InGameModelFix> fixes{
        {"AddMissingBombModels", addMissingBombModels},
        {"FixBlockGenerationRulesPropabilityFromFirstLayer", normaliseFirstLayer},
        {"FixEmptyBlockGenerators", removeEmptyGenerators},
        {"FixTntChance", raiseTntChance},
        {"FixBlockParameters", setBlockParameters},
        {"FixStopGenerationCondition", setStopConditions},
        {"FixColorDamageOnNearestBurstBlocks", colourNearBurstBlocks},
        {"FixCollectTournamentBlocks", placeTournamentBlock},
        {"FixBVThing1Type",
         [](InGameModel& level) {
             return forView(level, "bv_thing1", [](BlockModel& block) { block.DamageByPass = true; });
         }},
        {"FixFireFlyTypes",
         [](InGameModel& level) {
             return forView(level, "fireflyJar", [](BlockModel& block) { block.DamageByPass = false; });
         }},
        {"FixGeneratorView", nameGenerators},
        {"FixEarthModel",
         [](InGameModel& level) {
             return forView(level, "earthBlockView", [](BlockModel& block) { block.unShufflable = true; });
         }},
    };
    return fixes;
}

bool InGameModelFixController::Fix(const std::vector<InGameModelFix>& fixes, InGameModel& inGame) {
    bool changed = false;
    for (const InGameModelFix& fix : fixes) {
        try {
            changed |= fix.FixInGame(inGame);
        } catch (const std::exception& error) {
            DebugConsole::Log("level " + inGame.Name + ", fix:" + fix.name + " EXCEPTION: " +
                                  typeName(typeid(error)) + " exceptionMessage: " + error.what(),
                              LogType::Error);
        }
    }
    return changed;
}

}
