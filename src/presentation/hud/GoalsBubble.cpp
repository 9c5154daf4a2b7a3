#include "presentation/hud/GoalsBubble.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/UiRect.h"
#include "level/goals/WinCondition.h"
#include "presentation/looks/GoalIcon.h"

namespace game {

DESCRIBE(GoalsBubble) {
    d.base<Scriptlet>();
    d.field("line", &GoalsBubble::line);
    d.field("lineHeight", &GoalsBubble::lineHeight);
    d.field("frame", &GoalsBubble::frame);
}

std::string GoalsBubble::text(const std::string& view, int amount) {
    std::string name = Localization::exists(view) ? Localization::get(view) : "";
    if (auto forms = engine::Text::split(name, ";"); forms.size() >= 3) {
        int last = amount % 10;
        bool isTeen = amount % 100 / 10 == 1;
        name = forms[isTeen || last == 0 || last > 4 ? 2 : last == 1 ? 0 : 1];
    }
    std::string own = "wc_" + view + "_template";
    return engine::Text::format(Localization::get(Localization::exists(own) ? own : "wc_collect_template"),
                                amount, name);
}

Steplet GoalsBubble::show(AbstractInGameCycleController& session) {
    for (auto& old : std::exchange(lines_, {})) destroy(old);
    for (auto& goal : session.currentWinConditions()) {
        if (!goal->winConditionModel->required) continue;
        auto one = instantiate(line, line->parent());
        one->setActive(true);
        const std::string& view = goal->targetViews()[0];
        one->child("Icon")->get<GoalIcon>()->show(goal->targetViews());
        one->child("Text")->get<Label>()->text = text(view, goal->remaining());
        lines_.push_back(one);
    }
    auto own = node()->get<UiRect>();
    own->setSizeDelta({own->sizeDelta().x, frame + lineHeight * float(lines_.size())});

    co_yield nullptr; // the HUD has to follow the camera to the board
    node()->setActive(true);
    Vec2 middle = session.grid()->currentSector().sectorRect().centre();
    node()->setPosition({middle.x, middle.y, node()->position().z});
    Tween::scale(node(), 1, 0.3).from(0.6f).ease(Ease::OutBack);
    Tween::alpha(node(), 1, 0.15).from(0);
    double end = Time::now() + stay;
    while (Time::now() < end && !Input::wentDown()) co_yield nullptr;
    Tween::scale(node(), 0.8f, 0.2).ease(Ease::InQuad);
    Tween::alpha(node(), 0, 0.2).onComplete({this, [this] { node()->setActive(false); }});
}

}
