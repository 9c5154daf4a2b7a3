#include "live/experience/ExperiencePopupLevelView.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "live/experience/ExperienceController.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(ExperiencePopupLevelView) {
    using T = ExperiencePopupLevelView;
    d.base<Scriptlet>();
    d.field("openedLevel", &T::openedLevel);
    d.field("currentLevel", &T::currentLevel);
    d.field("lvlUpObjects", &T::lvlUpObjects);
    d.field("currentLevelText", &T::currentLevelText);
    d.field("neededProgress", &T::neededProgress);
    d.field("picture", &T::picture);
    d.field("goods", &T::goods);
    d.field("moreGoods", &T::moreGoods);
    d.field("words", &T::words);
    d.call("GiveRewards", &T::giveRewards);
}

// A server may have more ranks than there are signs.
Ref<Sprite> ExperiencePopupLevelView::pictureOf(int level) {
    constexpr int signs = 10;
    return Assets::load<Sprite>("ranks/rank_" + Text::toText(std::min(level + 1, signs)));
}

void ExperiencePopupLevelView::init(int level) {
    level_ = level;
    node()->setActive(true); // the goods measure their letters
    auto ranks = D::i<ExperienceController>();
    auto& data = ranks->data()[size_t(level)];
    showGoods(ranks->getProduct(data.productName)->modifications());
    std::string key = "rank_" + Text::toText(level + 1);
    currentLevelText->text = Localization::exists(key)
                                 ? Localization::get(key)
                                 : Text::format(Localization::get("level_n"), level + 1);
    neededProgress->text = NumberText::of(data.expAccumulatedLevel);
    picture->sprite = pictureOf(level);
    updateView();
}

void ExperiencePopupLevelView::showGoods(UDModifications all) const {
    constexpr size_t fitting = 2;
    if (all.size() > fitting) {
        moreGoods->show({all.begin() + fitting, all.end()});
        all.resize(fitting);
        goods->iconSize = moreGoods->iconSize;
        goods->letterSize = moreGoods->letterSize;
        goods->node()->setLocalPosition(goods->node()->localPosition() + Vec3(0, 14, 0));
    }
    goods->show(all);
}

void ExperiencePopupLevelView::updateView() {
    auto ranks = D::i<ExperienceController>();
    int current = ranks->currentLvl();
    openedLevel.setStatus(level_ < current);
    currentLevel.setStatus(level_ == current);
    lvlUpObjects.setStatus(level_ == current && ranks->isLvlUpAvailable());
    words->alpha = level_ < current ? 0.6f : 1;
}

void ExperiencePopupLevelView::giveRewards() {
    auto ranks = D::i<ExperienceController>();
    if (level_ == ranks->currentLvl() && !std::exchange(isTaken_, true)) ranks->giveRewards();
}

}
