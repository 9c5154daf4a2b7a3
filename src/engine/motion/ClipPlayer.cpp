/*
 * Plays one clip at a time on its node. play() makes the clip's fields known to the pose and sets
 * the playhead to the start; onMotion() then moves the playhead, shows the values and raises the
 * events that were passed. turns_ grows with each play and stop, which tells onMotion() that a
 * setter or receiver has stepped in.
 */
#include "engine/motion/ClipPlayer.h"

#include "engine/base/Log.h"
#include "engine/motion/Pose.h"
#include "engine/scene/Time.h"

namespace engine {

double ClipPlayer::clock() const { return realTime ? Time::unscaled() : Time::now(); }

Ref<Clip> ClipPlayer::clip(std::string_view name) const {
    auto fits = [&](const Ref<Clip>& clip) { return clip && (name.empty() || clip->name == name); };
    auto found = std::find_if(clips.begin(), clips.end(), fits);
    return found == clips.end() ? Ref<Clip>() : *found;
}

bool ClipPlayer::play(std::string_view name) {
    Ref<Clip> clip = this->clip(name);
    if (!clip) {
        Log::warning("no clip " + std::string(name), "ClipPlayer");
        return false;
    }
    if (!fields_) fields_ = std::make_shared<ClipFields>();
    // The fields have to know the clip before the pose is made from them or takes in the new ones.
    fields_->add(clip);
    if (!pose_) pose_ = std::make_shared<Pose>(*node(), *fields_);
    pose_->include(*node(), *fields_);
    playing_ = clip;
    head_ = Playhead(0, clock());
    ++turns_;
    return true;
}

void ClipPlayer::stop() {
    playing_ = {};
    ++turns_;
}

bool ClipPlayer::isPlaying() const {
    return playing_ && (playing_->loop || !head_.hasReached(playing_->length));
}

void ClipPlayer::onMotion() {
    if (!playing_) return;
    // Held here because a setter or receiver may call play() or stop() and change the members
    // meanwhile.
    auto pose = pose_;
    auto fields = fields_;
    Ref<Clip> clip = playing_;
    double length = clip->length;
    head_.advance(clock(), realTime ? Time::unscaledDelta() : Time::delta(), 1);
    auto events = head_.takeEvents({{clip->events, 1}}, length, clip->loop);
    bool hasRounds = clip->loop && length > 0;
    // The setter of a value may do anything, and so may the receiver of an event.
    int turn = turns_;
    // Values go first, so receivers find those of this frame. At 5.5 seconds a clip of 2 shows 1.5
    // if it loops, else 2. Length 0 has no rounds, as fmod by 0 gives no number.
    pose->show(*fields, *clip, hasRounds ? std::fmod(head_.time(), length) : std::min(head_.time(), length));
    for (const ClipEvent& event : events) {
        if (turn != turns_ || !isActive()) return;
        event.raise(*node());
    }
    // A clip that an event has just started mustn't be cleared here.
    if (turn == turns_ && !isPlaying()) playing_ = {};
}

void ClipPlayer::onNodeChange(NodeChange change) {
    if (change != NodeChange::Activated) stop();
}

DESCRIBE(ClipPlayer) {
    d.base<Scriptlet>().order(1);
    d.field("clips", &ClipPlayer::clips);
    d.field("realTime", &ClipPlayer::realTime);
}

}
