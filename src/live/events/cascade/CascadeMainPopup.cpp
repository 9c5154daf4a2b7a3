/*
 * Builds a row for each thing from a template and stamps, one by one, those done since the last
 * look. objectiveInit() lays out the rows; stampNew() runs only after the popup has appeared.
 */
#include "live/events/cascade/CascadeMainPopup.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(CascadeMainPopup) {
    d.base<SinglePlayerEventMainPopup>();
    d.field("row", &CascadeMainPopup::row);
    d.field("rowHeight", &CascadeMainPopup::rowHeight);
    d.field("gifts", &CascadeMainPopup::gifts);
    d.field("playButton", &CascadeMainPopup::playButton);
    d.field("completedButton", &CascadeMainPopup::completedButton);
}

void CascadeMainPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventMainPopup::objectiveInit(arguments);
    list_ = singleEvent().as<CascadeSinglePlayerEvent>();
    // The stored number is capped by what is done: 3 stored with 2 done gives 2.
    stamped_ = std::min(list_->getIntUserDataValue(CascadeSinglePlayerEvent::stampedKey, 0),
                        list_->levelsProgress());
    for (int i = 0; i < int(list_->targetSettings().size()); ++i) {
        auto own = instantiate(row, row->parent());
        auto rect = own->get<UiRect>();
        // Each copy starts at the template's place; with a height of 88 the row i = 2 lies 176
        // lower.
        rect->setAnchoredPosition(rect->anchoredPosition() - Vec2(0, float(i) * rowHeight));
        own->setActive(true);
        rows_.push_back(own->get<CascadeRowView>());
        rows_.back()->show(*list_, i, gifts);
        // show() has put a stamp on every done row; the new ones lose it until stampIt().
        if (i >= stamped_) rows_.back()->stamp->setActive(false);
    }
    bool isOver = list_->isFinished();
    timerView->node()->setActive(!isOver);
    playButton->setActive(!isOver);
    completedButton->setActive(isOver);
}

void CascadeMainPopup::onPopupAppeared() {
    SinglePlayerEventMainPopup::onPopupAppeared();
    startSteplet(stampNew());
}

Steplet CascadeMainPopup::stampNew() {
    while (stamped_ < list_->levelsProgress()) {
        rows_[size_t(stamped_++)]->stampIt();
        // Stored before the wait, so a stop midway keeps the stamps already shown on record.
        list_->setIntUserDataValue(CascadeSinglePlayerEvent::stampedKey, stamped_);
        co_yield RealSeconds{0.4};
    }
}

}
