// Shows above a generator what its level has prescribed for it, as long as something is left: the next special blocks, each
// kind once. Plain colours aren't told.
#pragma once

#include "presentation/board/CellView.h"

namespace game {

class GeneratorCellView : public CellView {
public:
    std::vector<Ref<SpriteRenderer>> slots; // for one each, the first for the next one
    float distance = 0.72f;                 // from the middle of its position, against gravity, in cells

    void setModel(Ref<Cell> cell) override;
    static void describe(Describe<GeneratorCellView>&);

private:
    void updateViews();
    void onBlockGenerated();
    std::vector<std::string> nextViews() const;

    LifeRef<Cell> cell_;
};

}
