#include "level/blocks/obstacles/CellGeneratorBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/CellFactoryController.h"
#include "level/board/InGameGrid.h"
#include "level/board/Pick.h"

namespace game {

DESCRIBE(CellGeneratorBlock) {
    d.base<Block>().implements<ICountdown>().tag(elementType, "cell generator block");
    d.field("cellView", &CellGeneratorBlock::cellView);
    d.field("stepTGeneration", &CellGeneratorBlock::stepTGeneration);
}

void CellGeneratorBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    moves_ = {stepTGeneration, 1};
    if (auto session = S::di<AbstractInGameCycleController>())
        session->moveFinished.add({this, &CellGeneratorBlock::onMove});
}

void CellGeneratorBlock::onMove() {
    if (!cellPosition || !cellPosition->isInActiveSector() || cellPosition->isLock()) return;
    bool isTime = moves_.next();
    onBlockDataChanged();
    auto place = isTime ? destination() : nullptr;
    auto model = InGameGrid::live()->cellBank().getModelByPredicate(
        [this](const CellModel& one) { return one.view == cellView; });
    if (place && model) place->addCell(S::di<CellFactoryController>()->createCell(model, *place));
}

Ref<CellPosition> CellGeneratorBlock::destination() const {
    auto& sector = InGameGrid::live()->currentSector();
    for (int radius = 1; radius < std::max(sector.width(), sector.height()); ++radius) {
        CellPositions ring;
        for (auto& position : sector.allCellPositionList()) {
            IntVector2 way = IntVector2(*position) - IntVector2(*cellPosition);
            if (std::max(std::abs(way.x), std::abs(way.y)) == radius && position->hasCell() &&
                !position->containsCell(cellView))
                ring.push_back(position);
        }
        if (!ring.empty()) return pick(ring);
    }
    return {};
}

}
