/*
 * Shows the finished day as a postcard and plays the stamping of it. objectiveInit() cuts the
 * picture out of the screen texture it is handed, and onStart() fills in what depends on the
 * current story day. onPopupAppeared() then sets two timers, one for stampIt() and one for the
 * node that leads on. All motion runs in real time, so the game's time scale doesn't hold it up.
 */
#include "quests/questlog/CompleteLocationPopup.h"

#include "core/i18n/Localization.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"
#include "quests/model/StoryDay.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(CompleteLocationPopup) {
    d.base<VexelUIPopup>();
    d.field("picture", &CompleteLocationPopup::picture);
    d.field("card", &CompleteLocationPopup::card);
    d.field("stamp", &CompleteLocationPopup::stamp);
    d.field("postmark", &CompleteLocationPopup::postmark);
    d.field("day", &CompleteLocationPopup::day);
    d.field("title", &CompleteLocationPopup::title);
    d.field("next", &CompleteLocationPopup::next);
    d.field("friends", &CompleteLocationPopup::friends);
}

// The middle of the screen, as much as fills the window.
void CompleteLocationPopup::objectiveInit(const PopupArguments& arguments) {
    auto screen = arguments.empty() ? nullptr : arguments[0].as<Ref<Object>>().as<Texture>();
    if (!screen) return;
    // The cut has the window's proportions and is as large as the texture allows. With a window of
    // 400 x 300 and a screen of 1920 x 1080 the factor is min(4.8, 3.6) = 3.6, so 1440 x 1080 is
    // taken, starting at x = 240 and y = 0.
    Vec2 window = picture->node()->get<UiRect>()->size(), all(float(screen->width), float(screen->height));
    Vec2 size = window * std::min(all.x / window.x, all.y / window.y);
    picture->sprite = Sprite::create(screen, {(all.x - size.x) / 2, (all.y - size.y) / 2, size.x, size.y});
}

void CompleteLocationPopup::onStart() {
    VexelUIPopup::onStart();
    StoryDay today = StoryDay::current();
    auto location = today.location;
    if (!location) return;
    // The id picks both the stamp and the friend: day 3 loads "story/cards/stamp_3" and switches
    // on the child called "3". A day without such a child shows nobody.
    std::string number = Text::toText(location->id);
    card->sprite = Assets::load<Sprite>(today.card());
    stamp->sprite = Assets::load<Sprite>("story/cards/stamp_" + number);
    if (auto one = friends->child(number)) one->setActive(true);
    day->text = Text::format(Localization::get("day"), location->id);
    title->text = parlivo::Field::lookupLocalizedValue(location->fields, "Title");
}

void CompleteLocationPopup::onPopupAppeared() {
    constexpr double stillness = 0.2, beforeNext = 0.7; // seconds
    VexelUIPopup::onPopupAppeared();
    // Both delays count from the same moment. The stamp starts at 0.2 s and lands 0.12 s later,
    // well before the way on pops up at 0.7 s.
    Tween::call(node(), stillness, {this, &CompleteLocationPopup::stampIt}).realTime();
    Tween::call(node(), beforeNext,
                {this,
                 [this] {
                     next->setActive(true);
                     Tween::scale(next, 1, 0.3).from(0.6f).ease(Ease::OutBack).realTime();
                 }})
        .realTime();
}

void CompleteLocationPopup::stampIt() {
    constexpr double fall = 0.12, shake = 0.05;
    constexpr float way = 3;
    stamp->node()->setActive(true);
    Tween::alpha(stamp->node(), 1, fall).from(0).realTime();
    // The target is the scale the stamp has in the scene, read before the tween enlarges it to
    // 1.8. Postmark, sound and the table's jolt wait for the landing.
    Tween::scale(stamp->node(), stamp->node()->localScale(), fall)
        .from(1.8f)
        .ease(Ease::InQuad)
        .realTime()
        .onComplete({this, [this] {
                         postmark->setActive(true);
                         AudioManager::instance()->soundController().play("stamp");
                         auto table = card->node()->parent();
                         Vec3 place = table->localPosition();
                         Tween::moveLocal(table, place - Vec3(way, way), shake).pingPong(2).realTime();
                     }});
}

}
