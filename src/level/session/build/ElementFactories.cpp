#include "level/session/build/ElementFactories.h"

#include "level/blocks/bonus/BombBlock.h"
#include "level/blocks/bonus/HelperBlock.h"
#include "level/blocks/bonus/MulticolorBlock.h"
#include "level/blocks/bonus/StripMagicCandyBlock.h"
#include "level/blocks/bonus/VacuumBombBlock.h"
#include "level/blocks/special/BigFireworkBlock.h"
#include "level/blocks/special/BucketBlock.h"
#include "level/blocks/special/FireworkBoxBlock.h"
#include "level/blocks/special/SharkBlock.h"
#include "level/blocks/special/SurpriseBlock.h"
#include "level/blocks/special/TNTBlock.h"
#include "level/blocks/special/TowelRollBlock.h"
#include "level/blocks/special/UDModificationApplyBlock.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/CellFactoryController.h"
#include "level/board/TeleportInCell.h"
#include "level/cells/BearCell.h"
#include "level/generation/BlockGeneratorCell.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

namespace {

// Kinds with a behaviour of their own, by the type of their models.
const std::map<std::string, const Type* (*)()> cellClasses{
    {"block generator cell", [] { return &Type::of<BlockGeneratorCell>(); }},
    {"bear cell", [] { return &Type::of<BearCell>(); }},
    {"teleport in cell", [] { return &Type::of<TeleportInCell>(); }},
    {"teleport out cell", [] { return &Type::of<TeleportOutCell>(); }},
};

// Some only for a few of its views: these stand before the rest of the type.
const struct {
    const char* type;
    std::vector<std::string> views; // none: all
    const Type* (*made)();
} blockClasses[] = {
    {"fireworkBlock", {}, [] { return &Type::of<FireworkBlock>(); }},
    {"bigBombBlock", {}, [] { return &Type::of<RepulsionBombBlock>(); }},
    {"tntBombBlock", {}, [] { return &Type::of<RepulsionBombBlock>(); }},
    {"bigTntBombBlock", {}, [] { return &Type::of<RepulsionBombBlock>(); }},
    {"helperBlock", {}, [] { return &Type::of<HelperBlock>(); }},
    {"multicolorBlock", {}, [] { return &Type::of<MulticolorBlock>(); }},
    {"bombBlock", {"blackBombBlock"}, [] { return &Type::of<VacuumBombBlock>(); }},
    {"bombBlock", {}, [] { return &Type::of<BombBlock>(); }},
    {"stripBlock", {}, [] { return &Type::of<StripMagicCandyBlock>(); }},
    {"hlineBlock", {}, [] { return &Type::of<StripMagicCandyBlock>(); }},
    {"vlineBlock", {}, [] { return &Type::of<StripMagicCandyBlock>(); }},
    {"crossBlock", {}, [] { return &Type::of<CrossBlock>(); }},
    {"fireworkBoxBlock", {}, [] { return &Type::of<FireworkBoxBlock>(); }},
    {"bigFireworkBlock", {}, [] { return &Type::of<BigFireworkBlock>(); }},
    {"compositionBlock", {}, [] { return &Type::of<CompositeBlock>(); }},
    {"bucketBlock", {}, [] { return &Type::of<BucketBlock>(); }},
    {"sharpBlock", {}, [] { return &Type::of<SharkBlock>(); }},
    {"surpriseBlock", {}, [] { return &Type::of<SurpriseBlock>(); }},
    {"towelRollBlock", {}, [] { return &Type::of<TowelRollBlock>(); }},
    {"tntBlock", {}, [] { return &Type::of<TNTBlock>(); }},
    {"UDModificationApplyBlockModel", {}, [] { return &Type::of<UDModificationApplyBlock>(); }},
};

template<class T> Ref<T> makeTemplate(const std::string& name, const Type& type, const Ref<SceneNode>& home) {
    auto node = SceneNode::create(name, home);
    node->setActive(false);
    node->add(type);
    return node->get<T>();
}

}

void addElementFactories(const Ref<SceneNode>& board) {
    auto home = SceneNode::create("Templates", board);
    home->setActive(false);
    auto& models = InGameModelsCollection::instance();

    auto cells = board->add<CellFactoryController>();
    std::set<std::string> cellTypes;
    for (auto& model : models.getTypeModelCollection<CellModel>()) cellTypes.insert(model->type);
    for (auto& type : cellTypes) {
        auto own = cellClasses.find(type);
        auto& made = own == cellClasses.end() ? Type::of<Cell>() : *own->second();
        cells->cellFactories.push_back({type, makeTemplate<Cell>(type, made, home)});
    }

    auto blocks = board->add<BlockFactoryController>();
    auto add = [&](const std::string& type, const std::vector<std::string>& views, const Type& made) {
        blocks->blockFactories.push_back({type, views, makeTemplate<Block>(type, made, home)});
    };
    for (auto& [type, views, made] : blockClasses) add(type, views, *made());
    std::set<std::string> blockTypes;
    for (auto& model : models.getTypeModelCollection<BlockModel>()) blockTypes.insert(model->type);
    for (auto& type : blockTypes) add(type, {}, Type::of<Block>());
}

}
