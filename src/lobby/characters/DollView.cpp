/*
 * Poses a doll on four tracks of its skeleton: feet, hands, gesture and lids. Animator states
 * choose moves through play() and carried things through carry(); onMotion() then sets the feet by
 * how far the node has moved and turned since the last frame. A walk therefore advances with the
 * way covered, and setWay() has to give its length beforehand if it is to end on a half round.
 * PlayAction also fits the animator's pace to the doll's clip.
 */
#include "lobby/characters/DollView.h"

#include "engine/base/Maths.h"
#include "engine/draw/IsoWorld.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lobby/characters/HeadingView.h"

namespace game {

namespace {

enum Track { Feet, Hands, Gesture, Lids };
constexpr float slowest = 0.25f;   // tiles a second; below that nobody walks
constexpr float leastTurning = 30; // degrees a second

// 0 along the tiles and sideways, 1 straight up or down the picture.
float steepness(Vec2 way) {
    // Up to 35 degrees from the horizontal gives 0, 62.5 gives 0.5 and 90 gives 1.
    float angle = toDegrees(std::atan2(std::abs(way.y), std::abs(way.x)));
    return std::clamp((angle - 35) / 55, 0.f, 1.f);
}

bool movesEyes(const Clip& clip) {
    return std::ranges::any_of(clip.tracks, [](auto& track) { return track.node.ends_with("eyes"); });
}

}

DESCRIBE(DollView) { d.base<Scriptlet>().order(1); } // between the animator and the skeleton
DESCRIBE(CarriedThing) {
    d.base<Scriptlet>();
    d.field("move", &CarriedThing::move);
}
DESCRIBE(PlayMove) {
    d.base<StateHook>();
    d.field("move", &PlayMove::move);
}
DESCRIBE(PlayAction) { d.base<PlayMove>(); }

void DollView::onEnable() {
    skeleton_ = node()->get<Skeletal>();
    heading_ = node()->inParents<HeadingView>();
    place_ = node()->position().xy();
    angle_ = heading_ ? heading_->heading() : 0;
    untilBlink_ = chance_.range(0.5, 6.0);
}

double DollView::secondsOf(const std::string& move) {
    auto clip = skeleton_ ? skeleton_->player().clip(move) : nullptr;
    return clip ? clip->length : 0;
}

void DollView::play(const std::string& move) {
    if (!skeleton_) return;
    bool isForFeet = move == "idle" || move == "walk" || move == "run";
    feet_ = isForFeet ? move : "idle";
    auto clip = skeleton_->player().clip(move);
    // A move for which the skeleton has no clip counts as none: the feet stand and a present
    // gesture is faded out.
    if (!isForFeet && clip)
        skeleton_->set(Gesture, move, clip->loop);
    else if (skeleton_->current(Gesture))
        skeleton_->setEmpty(Gesture, 0.2);
}

void DollView::carry(const std::string& move) {
    // Fetched here, so that carry() also works before onEnable() has set skeleton_.
    auto skeleton = node()->get<Skeletal>();
    if (!move.empty())
        skeleton->set(Hands, move, true);
    else if (skeleton->current(Hands))
        skeleton->setEmpty(Hands, 0.2);
}

void DollView::onMotion() {
    if (!skeleton_ || Time::delta() <= 0) return;
    moveFeet();
    blink();
}

void DollView::moveFeet() {
    auto world = Scenes::find<IsoWorld>();
    Vec2 place = node()->position().xy(), covered = place - place_;
    float angle = heading_ ? heading_->heading() : 0;
    double way = covered.length() / (world ? world->tileSize : 1); // as along a tile's edge
    double speed = way / Time::delta();
    // The limit is per second and is scaled to the frame: in 0.02 seconds more than 0.6 degrees
    // count as turning.
    bool isTurning = std::abs(deltaAngle(angle_, angle)) > leastTurning * Time::delta();
    place_ = place;
    angle_ = angle;
    way_ -= way;

    bool isWalking = feet_ != "idle";
    std::string move = isTurning && speed < slowest ? "turn" : feet_;
    auto* now = skeleton_->current(Feet);
    // Set only on a change, together with rounds_, which counts the rounds of the present clip
    // alone.
    if (!now || now->name != move) {
        skeleton_->set(Feet, move, true);
        now = skeleton_->current(Feet);
        rounds_ = 0;
    }
    auto walk = now ? now->clip.as<Move>() : nullptr;
    // From here on there is only a walk whose clip knows how far one round leads; a way of 0 would
    // be divided by below.
    if (!isWalking || move != feet_ || !walk || walk->way <= 0) return;
    speed *= stretch(walk->way);
    // At speed 1 and 0.8 tiles a round, a frame of 0.02 seconds adds 0.025 rounds.
    rounds_ += speed * Time::delta() / walk->way;
    now->follow(speed);
    // Without movement there is no direction, so the last share stays.
    if (way > 0) now->share = 1 - 0.5f * steepness(covered);
}

double DollView::stretch(double round) const {
    double left = way_ / round;
    // Close to the end the quotient below would grow without bound; with no way left to go the
    // steps keep their own length.
    if (left < 0.02) return 1;
    // The nearest half round to the end, but at least the next one after rounds_. With 3.3 rounds
    // to go from 0 the end is 3.5 and the factor 1.06; with 0.1 to go it is 0.5, and the factor of
    // 5 is held at 1.35.
    double end = std::max(std::round(2 * (rounds_ + left)), std::floor(2 * rounds_) + 1) / 2;
    return std::clamp((end - rounds_) / left, 0.75, 1.35);
}

void DollView::blink() {
    if ((untilBlink_ -= Time::delta()) > 0) return;
    untilBlink_ = chance_.range(3.0, 6.0);
    auto* gesture = skeleton_->current(Gesture);
    // A gesture that moves the eyes keeps them. The blink is then left out, and the next try comes
    // 3 to 6 seconds later.
    if (!gesture || !gesture->clip || !movesEyes(*gesture->clip)) skeleton_->set(Lids, "blink", false);
}

void CarriedThing::onEnable() {
    if (auto doll = node()->inParents<DollView>()) doll->carry(move);
}
void CarriedThing::onDisable() {
    if (auto doll = node()->inParents<DollView>()) doll->carry({});
}

std::string PlayMove::moveOf(const StateInfo& state) const {
    // "base.wave" gives "wave". Without a dot rfind() returns npos, and npos + 1 is 0, so the
    // whole name is used.
    return move.empty() ? state.name.substr(state.name.rfind('.') + 1) : move;
}

void PlayMove::onEnter(Animator& animator, const StateInfo& state, int) {
    if (auto doll = animator.node()->get<DollView>()) doll->play(moveOf(state));
}

void PlayAction::onEnter(Animator& animator, const StateInfo& state, int layer) {
    PlayMove::onEnter(animator, state, layer);
    animator.resetTrigger("cancel");
    auto doll = animator.node()->get<DollView>();
    double seconds = doll ? doll->secondsOf(moveOf(state)) : 0;
    // A clip of 2.5 seconds gives 0.4, at which a state of one second lasts 2.5. Without a clip
    // the pace is 1.
    animator.setFloat("pace", seconds > 0 ? float(1 / seconds) : 1);
}

}
