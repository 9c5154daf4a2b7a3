/*
 * Plays moves on numbered tracks and lays them over each other, the lowest first. A move starts in
 * begin(), which notes the values that the track shows now so that the new ones can melt in from
 * there. In each pass, onMotion() advances the tracks, collects their events and ends, and starts
 * waiting moves that are due. Then show() builds one list of values from all tracks and writes it
 * through the Pose, before anyone hears of the events.
 */
#include "engine/motion/SkeletonPlayer.h"

#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "engine/scene/Time.h"

namespace engine {

namespace {

constexpr double melting = 0.15; // seconds from one move to the next
constexpr double tolerance = 1e-9;

}

double SkeletonPlayer::clock() const { return realTime ? Time::unscaled() : Time::now(); }

Ref<Clip> SkeletonPlayer::clip(std::string_view name) const {
    // The skin's own version comes first: with the skin "red", "walk" finds "walk.red" before
    // "walk".
    for (const std::string& wanted : {std::string(name) + "." + skin, std::string(name)})
        for (auto& clip : clips)
            if (clip && clip->name == wanted) return clip;
    return {};
}

std::vector<std::string> SkeletonPlayer::names() const {
    std::vector<std::string> names;
    for (auto& clip : clips) {
        if (!clip) continue;
        // Versions for skins count as one move: "walk" and "walk.red" give "walk" once.
        std::string name = clip->name.substr(0, clip->name.find('.'));
        if (std::ranges::find(names, name) == names.end()) names.push_back(name);
    }
    return names;
}

// Makes all tracks up to this number. A new one takes over what the track below shows, so that its
// first move melts in from there.
SkeletonPlayer::Track& SkeletonPlayer::track(int number) {
    while (int(tracks_.size()) <= number) {
        Track track;
        if (!tracks_.empty()) track.shown = tracks_.back().shown;
        tracks_.push_back(std::move(track));
    }
    return tracks_[size_t(number)];
}

bool SkeletonPlayer::isAtEnd(const Track& track) const {
    return !track.now || (track.rounds > 0 && !track.now->loop);
}

// The name is checked first, so that an unknown one leaves the present move and the waiting ones
// alone.
void SkeletonPlayer::set(int number, std::string_view name, bool loop) {
    Ref<Clip> clip = this->clip(name);
    if (!clip) return Log::warning("no move " + std::string(name), owner_.node()->name);
    track(number).next.clear();
    begin(number, TrackEntry{number, std::string(name), loop, 1, clip}, melting);
}

void SkeletonPlayer::add(int number, std::string_view name, bool loop, double delay) {
    Ref<Clip> clip = this->clip(name);
    if (!clip) return Log::warning("no move " + std::string(name), owner_.node()->name);
    Track& track = this->track(number);
    track.next.push_back({TrackEntry{number, std::string(name), loop, 1, clip}, delay});
    // Only the first in line on a track that is empty or has ended gets its time here. Otherwise
    // advance() sets it when the present move or round ends.
    if (track.next.size() == 1 && isAtEnd(track)) track.when = clock() + delay;
}

void SkeletonPlayer::setEmpty(int number, double seconds) {
    track(number).next.clear();
    begin(number, {}, seconds);
}

// With no move and no melting left, show() returns early, and the fields keep what was last
// written.
void SkeletonPlayer::clear() {
    for (Track& track : tracks_) {
        track.now.reset();
        track.next.clear();
        track.when.reset();
        track.melts.clear();
    }
}

TrackEntry* SkeletonPlayer::current(int number) {
    bool has = number >= 0 && number < int(tracks_.size()) && tracks_[size_t(number)].now;
    return has ? &*tracks_[size_t(number)].now : nullptr;
}

bool SkeletonPlayer::isWaiting(int number) const {
    return number >= 0 && number < int(tracks_.size()) && !tracks_[size_t(number)].next.empty();
}

void SkeletonPlayer::begin(int number, std::optional<TrackEntry> entry, double seconds) {
    Track& track = this->track(number);
    // The clip's fields have to be known before the Pose makes slots for them.
    if (entry) fields_.add(entry->clip);
    if (!pose_) pose_ = std::make_shared<Pose>(*top(), fields_);
    pose_->include(*top(), fields_);

    auto melts = std::exchange(track.melts, {});
    bool isFirst = track.shown.empty();
    if (!isFirst) {
        pose_->rest(values_);
        // Takes the values last shown, even in the middle of an earlier melt, so nothing jumps
        // when moves follow each other quickly. Fields that joined since then have no place in
        // shown and start from their original value.
        auto keep = [&](size_t slot) {
            track.melts[slot] = (slot < track.shown.size() ? track.shown : values_)[slot].numbers;
        };
        // Fields still melting are kept as well as those of the old and the new move. One that the
        // new move doesn't change thus melts to what lies below it.
        for (auto& [slot, numbers] : melts) keep(slot);
        for (auto& one : {track.now, entry})
            if (one && one->clip)
                for (int slot : fields_.tracks(*one->clip))
                    if (slot >= 0) keep(size_t(slot));
    }
    track.began = clock();
    track.seconds = seconds;
    track.now = std::move(entry);
    track.when.reset();
    track.rounds = 0;
    // A new head counts what lies before 0 as seen, so an event at 0 is still to come.
    track.head = Playhead(0, clock());
    if (isFirst && owner_.isActive()) show(); // nobody sees it standing in its first frame
}

// The bones are found first because show() places them. The preset animation starts only at the
// first enabling, and only if track 0 has no move yet.
void SkeletonPlayer::onEnable() {
    findBones();
    bool isStart = !std::exchange(isStarted_, true);
    if (isStart && !animation.empty() && !current(0))
        set(0, animation, loop);
    else
        show();
}

void SkeletonPlayer::onMotion() {
    std::vector<ClipEvent> events;
    std::vector<TrackEntry> ends;
    for (int i = 0; i < int(tracks_.size()); ++i) advance(i, events, ends);
    show();
    // Whoever hears of it may do anything.
    for (const ClipEvent& event : events)
        if (owner_.isActive())
            owner_.node()->send(event.operation,
                                event.text.empty() ? Value(event.number) : Value(event.text));
    // The ends are copies, so they still tell of the finished move when advance() has already
    // begun the next one. Being active is asked again for each, since a listener may switch the
    // node off.
    for (const TrackEntry& end : ends)
        if (owner_.isActive()) completed.raise(end);
}

void SkeletonPlayer::advance(int number, std::vector<ClipEvent>& events, std::vector<TrackEntry>& ends) {
    Track& track = tracks_[size_t(number)];
    if (track.now && track.now->clip) {
        double length = track.now->clip->length;
        bool hasRounds = track.now->loop && length > 0;
        track.head.advance(clock(), realTime ? Time::unscaledDelta() : Time::delta(), track.now->speed);
        std::ranges::move(track.head.takeEvents({{track.now->clip->events, 1}}, length, hasRounds),
                          std::back_inserter(events));
        // Rounds finished since the start: 2 for a loop of length 2 at time 5; without a loop 0 or
        // 1.
        int rounds =
            hasRounds ? int((track.head.time() + tolerance) / length) : track.head.hasReached(length);
        // Timed once, when a round ends. With a delay of 0 the next move begins in this same call.
        if (rounds > track.rounds && !track.next.empty() && !track.when)
            track.when = clock() + track.next.front().delay;
        // One end for each round, even if several passed in a single frame.
        for (; track.rounds < rounds; ++track.rounds) ends.push_back(*track.now);
    }
    if (!track.when || clock() + tolerance < *track.when || track.next.empty()) return;
    TrackEntry next = std::move(track.next.front().entry);
    track.next.pop_front();
    begin(number, std::move(next), melting);
}

void SkeletonPlayer::show() {
    auto rests = [](const Track& track) { return !track.now && track.melts.empty(); };
    if (!pose_ || std::ranges::all_of(tracks_, rests)) return;
    pose_->rest(values_);
    for (Track& track : tracks_) {
        if (track.now && track.now->clip) {
            const Clip& clip = *track.now->clip;
            bool hasRounds = track.now->loop && clip.length > 0;
            double time = track.head.time();
            auto below = track.now->share < 1 ? values_ : std::vector<Pose::Value>();
            // A loop wraps round, anything else stops at its length and so holds its last pose.
            pose_->lay(fields_, clip, hasRounds ? std::fmod(time, clip.length) : std::min(time, clip.length),
                       values_);
            // With a share below 1 the numbers are mixed with those of the tracks below. Values
            // that jump still come from this track's key.
            for (size_t slot = 0; slot < below.size(); ++slot)
                for (size_t i = 0; i < below[slot].numbers.size(); ++i)
                    values_[slot].numbers[i] =
                        lerp(below[slot].numbers[i], values_[slot].numbers[i], track.now->share);
        }
        if (!track.melts.empty()) {
            double gone = clock() - track.began;
            // After 0.05 of 0.15 seconds a third of the way is done. Melting over 0 seconds gives
            // 1 at once, without dividing.
            float share = gone < track.seconds ? float(gone / track.seconds) : 1;
            for (auto& [slot, from] : track.melts)
                for (size_t i = 0; i < from.size(); ++i)
                    values_[slot].numbers[i] = lerp(from[i], values_[slot].numbers[i], share);
            if (share == 1) track.melts.clear();
        }
        // Taken after melting and before the higher tracks, so it is this track's own result that
        // begin() starts from.
        track.shown = values_;
    }
    auto pose = pose_; // a setter may change the skin
    // Shows a copy, because a setter that leads back to show() would refill values_ during the
    // loop.
    pose->show(std::vector(values_));
    for (size_t i = 0; i < bones_.size(); ++i)
        if (bones_[i]) bones_[i]->place();
}

Ref<SceneNode> SkeletonPlayer::top() const {
    Ref<SceneNode> node = owner_.node(), group = skin.empty() ? nullptr : node->child(skin);
    return group ? group : node;
}

// The order matters: the old skin's fields are restored while the Pose still points to them, and
// skin changes before the bones and clips are looked up by it. The heads stay, so each move goes
// on in the new skin from the same moment. The new Pose comes after the new clips' fields.
void SkeletonPlayer::setSkin(std::string_view name) {
    if (skin == name || !owner_.node()->child(name)) return;
    if (pose_) pose_->restore();
    skin = name;
    showSkin();
    if (isStarted_) findBones();
    for (Track& track : tracks_) {
        if (track.now) fields_.add(track.now->clip = clip(track.now->name));
        for (auto& waiting : track.next) waiting.entry.clip = clip(waiting.entry.name);
    }
    if (pose_) pose_ = std::make_shared<Pose>(*top(), fields_);
    if (owner_.isActive()) show();
}

void SkeletonPlayer::showSkin() {
    Ref<SceneNode> top = this->top();
    if (top == owner_.node()) return;
    for (int i = 0; i < owner_.node()->childCount(); ++i) {
        Ref<SceneNode> child = owner_.node()->child(i);
        child->setActive(child == top);
    }
}

void SkeletonPlayer::findBones() {
    bones_ = top()->allInChildren<Bone>();
    // Bones of equal order stay as they were found.
    std::ranges::stable_sort(bones_, {}, [](const Ref<Bone>& bone) { return bone->order; });
}

Ref<SceneNode> SkeletonPlayer::bone(std::string_view name) const {
    for (auto& bone : bones_)
        if (bone && bone->node()->name == name) return bone->node();
    return {};
}

// A bone that hangs keeps only its position; its axes are those of the skeleton's node.
Affine SkeletonPlayer::placeOf(const Bone& bone) const {
    Affine place = bone.node()->world();
    if (!bone.hangs) return place;
    Affine upright = owner_.node()->world();
    upright.origin = place.origin;
    return upright;
}

}
