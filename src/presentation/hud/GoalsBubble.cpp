/*
 * Builds one line per required goal from a template, fits the bubble's height to them and shows it
 * in the middle of the current sector. end_ holds the moment to close and also tells whether the
 * bubble is open: 0 means not shown yet or closing already. The time limit and a touch both lead
 * to hide(), which tells the listeners first and then fades out.
 */
#include "presentation/hud/GoalsBubble.h"

#include "core/i18n/Localization.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/UiRect.h"
#include "level/goals/WinCondition.h"
#include "presentation/looks/GoalIcon.h"

namespace game {

DESCRIBE(GoalsBubble) {
    d.base<Blob>();
    d.field("line", &GoalsBubble::line);
    d.field("lineHeight", &GoalsBubble::lineHeight);
    d.field("frame", &GoalsBubble::frame);
    d.field("stay", &GoalsBubble::stay);
}

std::string GoalsBubble::text(const std::string& view, int amount) {
    std::string name = Localization::exists(view) ? Localization::get(view, amount) : "";
    // A view may have a sentence of its own: for "box" the key is wc_box_template, and without
    // that text the common one serves.
    std::string own = "wc_" + view + "_template";
    return engine::Text::format(Localization::get(Localization::exists(own) ? own : "wc_collect_template"),
                                amount, name);
}

// All are as large as the longest can be.
void GoalsBubble::addLines(const AbstractInGameCycleController& session) {
    // Grows by lineHeight for each line: two goals with the defaults give 70 + 2 * 84 = 238.
    float height = frame;
    std::vector<Ref<Label>> texts;
    for (auto& goal : session.currentWinConditions()) {
        if (!goal->winConditionModel->required) continue;
        auto one = instantiate(line, line->parent());
        one->setActive(true);
        const std::string& view = goal->targetViews()[0];
        one->child("Icon")->get<GoalIcon>()->show(goal->targetViews());
        texts.push_back(one->child("Text")->get<Label>());
        texts.back()->text = text(view, goal->remaining());
        height += lineHeight;
    }
    auto sizeOf = [](auto& text) { return text->letterSize(); };
    // With no lines this is the end of the list, so it is read only if texts holds something.
    auto smallest = std::ranges::min_element(texts, {}, sizeOf);
    float size = texts.empty() ? 0 : sizeOf(*smallest);
    for (auto& text : texts) text->size = size;
    auto own = node()->get<UiRect>();
    own->setSizeDelta({own->sizeDelta().x, height});
}

void GoalsBubble::display() {
    auto session = S::di<AbstractInGameCycleController>();
    addLines(*session);
    Vec2 middle = session->grid()->currentSector().sectorRect().centre();
    node()->setPosition({middle.x, middle.y, node()->position().z});
    Tween::scale(node(), 1, 0.3).from(0.6f).ease(Ease::OutBack);
    Tween::alpha(node(), 1, 0.15).from(0);
    end_ = Time::now() + stay;
    Blob::display();
}

void GoalsBubble::onFrame() {
    if (end_ && (Time::now() >= end_ || Input::wentDown())) hide();
}

void GoalsBubble::hide() {
    // Setting end_ to 0 first makes a second call return here, so the event and the fade happen
    // once.
    if (!std::exchange(end_, 0)) return;
    finishDisplayEvent.raise(this);
    Tween::scale(node(), 0.8f, 0.2).ease(Ease::InQuad);
    Tween::alpha(node(), 0, 0.2).onComplete({this, &GoalsBubble::destroySelf});
}

}
