/*
 * Answers events of the session's pre-win phase with pictures and sound: each bonus sent gets a
 * spark from the counter to its cell, and the last blast brings confetti after a short delay. The
 * sparks hang under the air node of the GoalFlights on the same scene node, so hiding those
 * flights hides them too.
 */
#include "presentation/hud/EndShow.h"

#include "engine/assets/Assets.h"
#include "engine/motion/Tween.h"
#include "presentation/hud/GoalFlights.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(EndShow) {
    d.base<Scriptlet>();
    d.field("counter", &EndShow::counter);
}

void EndShow::show(const FMInGameCycleController& session) {
    note_ = 0;
    auto& show = *session.preWin();
    show.bonusSent.add({this, [this, seconds = show.flight](const Ref<CellPosition>& place) {
                            sendSpark(place->node()->position(), seconds);
                        }});
    show.lastBlast.add({this, [this] { Tween::call(node(), 0.3, {this, &EndShow::dropConfetti}); }});
}

void EndShow::sendSpark(Vec3 to, double seconds) {
    auto spark = instantiate(Assets::load<SceneNode>("effects/MoveSpark"), node()->get<GoalFlights>()->air());
    Vec3 from = counter->position();
    // Both ends share the counter's depth, so the arc's height depends on the distance within the
    // plane alone.
    to.z = from.z;
    Vec3 rise{0, 0.35f * (to - from).length(), 0};
    BezierPath path;
    path.add(from, from + (to - from) * 0.2f + rise, to - (to - from) * 0.3f + rise, to);
    spark->setPosition(from);
    Tween::bezier(spark, path, seconds)
        .ease(Ease::InOutSine)
        .onComplete({this, [this, spark] {
                         destroy(spark);
                         // Stops at the highest note, so later bonuses repeat it.
                         note_ = std::min(note_ + 1, LevelSounds::notes);
                         LevelSounds::play("burst_" + std::to_string(note_));
                     }});
    LevelSounds::play("touch");
}

void EndShow::dropConfetti() {
    constexpr int places = 7;
    Rect board = InGameGrid::live()->currentSector().sectorRect();
    for (int i = 0; i < places; ++i) {
        // Steps of 3 around 7 places hit each one once but look scattered: 0, 3, 6, 2, 5, 1, 4, at
        // shares 0.07, 0.5, 0.93 and so on.
        float share = (float(i * 3 % places) + 0.5f) / places;
        Vec3 place{board.x + share * board.width, board.max().y + 0.2f, 0};
        Tween::call(node(), 0.05 * i, {this, [this, place] { effects_.play("Confetti", place); }});
    }
    LevelSounds::play("star");
}

}
