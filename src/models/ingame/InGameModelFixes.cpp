/*
 * Adjusts a level after loading through a list of small fixes, which run one after another on the
 * same level. Each one changes the level in place and reports whether it did something. They add
 * missing blocks, correct generators and their rules, set block parameters and swap in the
 * tournament's block. A fix that throws is logged and the next one goes on, so none may count on
 * an earlier one having finished.
 */
#include "models/ingame/InGameModelFixes.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/TypeName.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

namespace {

// The result is a list of its own that shares the models with the bank: changes to a model reach
// the level, and the bank may shrink while a caller loops over the result.
template<class T, class Model>
std::vector<std::shared_ptr<T>> allOf(const std::vector<std::shared_ptr<Model>>& models) {
    std::vector<std::shared_ptr<T>> found;
    for (auto& model : models)
        if (auto one = std::dynamic_pointer_cast<T>(model)) found.push_back(one);
    return found;
}

// Whether there was a block with the view.
template<class Change> bool forView(InGameModel& level, std::string_view view, const Change& change) {
    // Each block with the view is changed, not just the first. The result says that one was there,
    // not that its value differed before.
    bool found = false;
    for (auto& block : level.blockBank)
        if (block->view == view) change(*block), found = true;
    return found;
}

bool addMissingBombModels(InGameModel& level) {
    auto additions = InGameModelsCollection::instance().getTypeModelCollection<BlockModel>();
    // Only kinds with an addition place are added. The sort makes the new ids follow that place.
    std::erase_if(additions, [](auto& block) { return !block->additionPlace; });
    std::ranges::sort(additions, {}, &BlockModel::additionPlace);
    // One below the next free id, as the loop counts up before use: if 41 is free, the missing
    // blocks get 41, 42 and so on. A block whose view is already in the bank uses up no id.
    int largest = BaseModel::getNewModelId(level.blockBank) - 1;
    bool changed = false;
    for (auto& block : additions) {
        if (level.getBlockModel(block->view)) continue;
        block->id = ++largest;
        block->minBlockInMatch3 = 3;
        if (std::dynamic_pointer_cast<BombBlockModel>(block)) block->lifeCount = 0;
        level.blockBank.push_back(block);
        changed = true;
    }
    return changed;
}

// The chances of a generator's first layer add up to 1.
bool normaliseFirstLayer(InGameModel& level) {
    constexpr float tolerance = 0.001f;
    bool changed = false;
    for (auto& generator : allOf<BlockGeneratorCellModel>(level.cellBank)) {
        std::vector<std::shared_ptr<GenerationRulesModel>> rules;
        for (int id : generator->generationRules)
            if (auto rule = InGameModel::byId(level.generationRulesModels, id)) rules.push_back(rule);
        if (rules.empty()) continue;
        // Only the rules on the lowest layer are kept for the sum; the chances on other layers
        // stay as they are.
        int first = (*std::ranges::min_element(rules, {}, &GenerationRulesModel::layerId))->layerId;
        std::erase_if(rules, [&](auto& rule) { return rule->layerId != first; });
        float sum = 0;
        for (auto& rule : rules) sum += rule->chance;
        // Small rounding errors are left alone, so a sum of 0.9995 isn't reported as a change.
        if (std::abs(sum - 1) <= tolerance) continue;
        // Dividing by such a sum would give useless chances, so the generator is left as it is.
        if (sum <= 0) {
            DebugConsole::log("a generator's chances are all 0, so it makes nothing", LogType::Warning);
            continue;
        }
        // Chances of 0.5, 0.5 and 1 add up to 2 and become 0.25, 0.25 and 0.5.
        for (auto& rule : rules) rule->chance /= sum;
        changed = true;
    }
    return changed;
}

bool removeEmptyGenerators(InGameModel& level) {
    for (auto& generator : allOf<BlockGeneratorCellModel>(level.cellBank)) {
        if (!generator->generationRules.empty()) continue;
        // The loop holds its own pointer, so the generator's id can still be read after it has
        // left the bank. The id must leave the cell stacks as well, or they would refer to a cell
        // that no longer exists.
        std::erase(level.cellBank, generator);
        for (auto& position : level.cellPositionModels)
            if (auto found = std::ranges::find(position->cellStack, generator->id);
                found != position->cellStack.end())
                position->cellStack.erase(found);
    }
    return true;
}

// Goals that are bombs with a fuse come often enough.
bool raiseTntChance(InGameModel& level) {
    constexpr float least = 0.15f;
    std::set<int> bombs;
    for (const char* view : {"redTnt", "blueTnt", "yellowTnt", "purpleTnt", "greenTnt", "cyanTnt"})
        forView(level, view, [&](const BlockModel& block) { bombs.insert(block.id); });
    // Serves both goals and rules, as each lists block ids.
    auto holdsBomb = [&](const std::vector<int>& ids) {
        return std::ranges::any_of(ids, [&](int id) { return bombs.contains(id); });
    };
    auto goals = allOf<BlockWinConditionModel>(level.winConditionModels);
    // Without a bomb among the goals the chances stay. Otherwise each rule that makes a bomb of
    // any of these colours is raised, not just that of the goal's: 0.05 becomes 0.15, while 0.3
    // stays.
    if (std::ranges::none_of(goals, [&](auto& goal) { return holdsBomb(goal->targetBlocks); })) return false;
    for (auto& rule : level.generationRulesModels)
        if (holdsBomb(rule->blocks)) rule->chance = std::max(rule->chance, least);
    return true;
}

bool setBlockParameters(InGameModel& level) {
    for (auto& strip : allOf<StripBlockModel>(level.blockBank)) {
        // A strip that is neither of the two line kinds keeps its own width and direction.
        bool isVertical = std::dynamic_pointer_cast<VlineBlockModel>(strip) != nullptr;
        if (!isVertical && !std::dynamic_pointer_cast<HlineBlockModel>(strip)) continue;
        strip->stripeWidth = 1;
        strip->isVertical = isVertical;
    }
    for (const char* view : {"pearl", "pearl2"})
        forView(level, view, [](BlockModel& block) { block.damageByPass = false; });
    return true;
}

// Rules that make special goals stop when the board holds enough of them.
bool setStopConditions(InGameModel& level) {
    if (!level.limitTargetGeneration) return false;
    // Goals in basic colours are left out, so their rules don't get a stop condition here.
    std::set<int> special;
    for (auto& goal : allOf<BlockWinConditionModel>(level.winConditionModels))
        for (int id : goal->targetBlocks)
            if (auto block = level.getBlockModelByID(id); block && !block->isBasicColored())
                special.insert(id);
    bool changed = false;
    for (auto& rule : level.generationRulesModels) {
        // A rule has room for one condition, so the first special block in its list wins: with
        // blocks 3, 12, 15 and special goals 12 and 15 it stops on 12.
        auto found = std::ranges::find_if(rule->blocks, [&](int id) { return special.contains(id); });
        if (found == rule->blocks.end()) continue;
        rule->stopGenerationCondition = *found;
        changed = true;
    }
    return changed;
}

// Shields and boxes are hurt by their own colour.
bool colourNearBurstBlocks(InGameModel& level) {
    // Orange shares the bit of cyan. The tests below use orange for boxes only and cyan for
    // shields only, so cyan_shield and orange_box_1 both get the cyan bit, while cyan_box_1 isn't
    // touched.
    static constexpr std::pair<std::string_view, int> colours[] = {
        {"blue", LinkBit::blue},  {"green", LinkBit::green},   {"purple", LinkBit::purple},
        {"red", LinkBit::red},    {"yellow", LinkBit::yellow}, {"cyan", LinkBit::cyan},
        {"orange", LinkBit::cyan}};
    bool changed = false;
    for (auto& block : allOf<DamageOnNearBurstBlockModel>(level.blockBank)) {
        auto is = [&](std::string_view colour, std::string_view thing) {
            return block->view == std::string(colour) + std::string(thing);
        };
        for (auto [colour, bits] : colours) {
            bool isShield = colour != "orange" && is(colour, "_shield");
            bool isBox =
                colour != "cyan" && (is(colour, "_box_1") || is(colour, "_box_2") || is(colour, "_box_3"));
            if (!isShield && !isBox) continue;
            block->isDamageOnNearBurstLinkBit = bits;
            changed = true;
        }
    }
    return changed;
}

// Where blocks are made by their names.
void rename(InGameModel& level, const std::string& oldView, const std::string& newView) {
    // This changes only the lists that name blocks to be made. The view of the block itself is up
    // to the caller, which swaps it while passing the old one in.
    for (auto& cell : level.cellBank) std::ranges::replace(cell->makes, oldView, newView);
    for (auto& block : level.blockBank) std::ranges::replace(block->makes, oldView, newView);
    for (auto& queue : level.queues.elements) std::ranges::replace(queue.views, oldView, newView);
}

// The rarest colour that is no goal gives way to the tournament's block, and none that an event collects if another can.
bool placeTournamentBlock(InGameModel& level) {
    auto tournament = D::i<ICollectTournament>();
    std::string view = tournament ? tournament->targetBlockView() : "";
    // A level that already has the tournament's block is left alone, so a second run doesn't
    // replace another colour.
    if (view.empty() || level.getBlockModel(view)) return false;
    auto target = std::dynamic_pointer_cast<BlockModel>(InGameModelsCollection::instance().getModel(view));
    // Thrown before the level is touched; the loop that runs the fixes logs it.
    if (!target) throw Error("the tournament's block " + view + " is unknown");

    auto isGoal = [&](int id) {
        // Only goals of this type count, and only through their single targetBlock.
        return std::ranges::any_of(level.winConditionModels, [&](auto& goal) {
            auto* blocks = dynamic_cast<BlockWinConditionModel*>(goal.get());
            return blocks && blocks->type == "get some block" && blocks->targetBlock == id;
        });
    };
    // This reorders the level's own list, and the new order stays even if no block is chosen.
    // Rules are referred to by id, so that breaks no reference.
    std::ranges::stable_sort(level.generationRulesModels, {}, &GenerationRulesModel::chance);
    std::set<int> candidates;
    float rarest = 0;
    for (auto& rule : level.generationRulesModels) {
        // Until a candidate turns up, the rarest chance moves along with the rules. Take 0.1
        // making only a goal, 0.2 making red, 0.2 making blue and 0.4: the first gives none, 0.2
        // becomes the rarest, red and blue are candidates, and 0.4 ends the search.
        if (candidates.empty()) rarest = rule->chance;
        if (rule->chance != rarest) break;
        for (int id : rule->blocks)
            if (auto block = level.getBlockModelByID(id); block && block->isBasicColored() && !isGoal(id))
                candidates.insert(id);
    }
    std::shared_ptr<BlockModel> chosen;
    // A block that an event collects can't push out one that none collects. So the last
    // uncollected candidate in the bank wins, or the last of all if each is collected.
    for (auto& block : level.blockBank)
        if (candidates.contains(block->id) &&
            (!chosen || tournament->isCollected(chosen->view) || !tournament->isCollected(block->view)))
            chosen = block;
    if (!chosen) return false;

    // The block keeps its id, so the rules and positions that refer to it now bring the
    // tournament's block without being changed. The old colour and view are kept for the
    // replacements below.
    int oldColour = std::exchange(chosen->linkBit, target->linkBit);
    std::string oldView = std::exchange(chosen->view, view);
    // What brings that colour, or waits for it, goes with it.
    rename(level, oldView, view);
    for (auto& block : level.blockBank) {
        if (auto* firework = dynamic_cast<BigFireworkBlockModel*>(block.get()))
            std::ranges::replace(firework->peaceCollors, oldColour, target->linkBit);
    }
    for (auto& block : level.blockBank) {
        // The chosen block already has its new colour. A colour of 0 belongs to nobody, so
        // matching by it would catch every block without a colour.
        if (block == chosen || oldColour == 0) continue;
        // A shield is recognised by the colour that hurts it, others by their own, and only the
        // bit that matched is replaced below.
        auto* shield = dynamic_cast<DamageOnNearBurstBlockModel*>(block.get());
        bool isShield = shield && shield->isDamageOnNearBurstLinkBit == oldColour;
        if (!isShield && block->linkBit != oldColour) continue;
        std::string counterpart =
            InGameModelsCollection::instance().getFixedBlockModelView(*block, target->linkBit);
        // A block without a counterpart in the new colour keeps both its view and its colour.
        if (counterpart.empty()) continue;
        rename(level, std::exchange(block->view, counterpart), counterpart);
        (isShield ? shield->isDamageOnNearBurstLinkBit : block->linkBit) = target->linkBit;
    }
    return true;
}

bool nameGenerators(InGameModel& level) {
    bool changed = false;
    // Views that are already set stay, as cells are looked up by them.
    for (auto& generator : allOf<BlockGeneratorCellModel>(level.cellBank))
        if (generator->view.empty()) generator->view = "blockGeneratorCell", changed = true;
    return changed;
}

}

const std::vector<InGameModelFixController::InGameModelFix>& InGameModelFixController::loadTimeFixes() {
    // The order matters. Missing blocks come first, so that later fixes reach them too. The
    // colours of shields and boxes are set before the tournament's block is placed, because that
    // step finds them by those bits and picks its colour by the chances as they stand then.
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
             return forView(level, "bv_thing1", [](BlockModel& block) { block.damageByPass = true; });
         }},
        {"FixFireFlyTypes",
         [](InGameModel& level) {
             return forView(level, "fireflyJar", [](BlockModel& block) { block.damageByPass = false; });
         }},
        {"FixGeneratorView", nameGenerators},
        {"FixEarthModel",
         [](InGameModel& level) {
             return forView(level, "earthBlockView", [](BlockModel& block) { block.unShufflable_ = true; });
         }},
    };
    return fixes;
}

bool InGameModelFixController::fix(const std::vector<InGameModelFix>& fixes, InGameModel& inGame) {
    bool changed = false;
    for (const InGameModelFix& fix : fixes) {
        try {
            // The |= calls the fix even when an earlier one has reported a change, which || would
            // not. A fix that throws leaves the level as far as it got and adds nothing to the
            // result.
            changed |= fix.fixInGame(inGame);
        } catch (const std::exception& error) {
            DebugConsole::log("level " + inGame.name + ", fix:" + fix.name + " EXCEPTION: " +
                                  typeName(typeid(error)) + " exceptionMessage: " + error.what(),
                              LogType::Error);
        }
    }
    return changed;
}

}
