// The card of a rank: what it needs and what it brings. The next one can be taken once it is reached.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "goods/views/GoodsRow.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class ExperiencePopupLevelView : public Scriptlet {
public:
    OnOffObjects openedLevel, currentLevel, lvlUpObjects; // it was taken; it is the next one; it can be taken
    Ref<Label> currentLevelText, neededProgress;
    Ref<Image> picture;
    Ref<GoodsRow> goods, moreGoods; // the second row is for more than two
    Ref<CanvasGroup> words;         // they pale once it was taken

    void init(int level); // from 0
    void updateView();
    void giveRewards();

    static Ref<Sprite> pictureOf(int level);
    static void describe(Describe<ExperiencePopupLevelView>&);

private:
    void showGoods(UDModifications all) const;

    int level_ = 0;
    bool isTaken_ = false; // by a press
};

}
