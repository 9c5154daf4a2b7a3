// Says on the chart what a gift holds and how to get it. It goes with the next touch.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "goods/views/GoodsRow.h"

namespace game {

class BattlePassMainPopupBlob : public Scriptlet {
public:
    Ref<Label> blobText, blobButtonText;
    Ref<Button> previewButton;
    Ref<GoodsRow> goods;

    void init(const std::string& text, const UDModifications& things, const std::string& buttonText,
              Action<> onButton); // without a text or an action there is no button
    void hide();

    void onFrame() override;
    static void describe(Describe<BattlePassMainPopupBlob>&);

private:
    Action<> onButton_;
    double shownAt_ = 0;
    void press();
};

}
