/*
 * Starts, adjusts and steps timed changes of scene nodes. The starting functions all lead to
 * start(), which appends a run to one list and gives back a handle that shares it; options write
 * straight into that run. advance() steps the runs that are alive and erases those that are over,
 * though a handle can still read its run after that. A handle without a run ignores options and
 * answers queries with zeros or nothing.
 */
#include "engine/motion/Tween.h"

#include "engine/motion/TweenRun.h"

namespace engine {

namespace {

// Stays sorted, as start() appends rising ids and erasing keeps the order; the binary search in
// byId() depends on it. Id 0 stands for no tween.
std::vector<std::shared_ptr<TweenRun>> runs; // by id
int lastId = 0;

// Bit i chooses slot i of a run's four numbers. Tints use X, Y and Z for red, green and blue, so a
// whole colour is 1 + 2 + 4 + 8 = 15.
enum Parts : unsigned { X = 1, Y = 2, Z = 4, Alpha = 8 };

// What a component binds in its onCreate and onStart lasts through all lives of its node.
bool isSetUpOf(const SceneNode& node) {
    ObjectRecord* current = Binding::SetUp::current;
    auto* part = current ? dynamic_cast<Scriptlet*>(current->object()) : nullptr;
    return part && current->isPresent() && part->node() == &node;
}

}

Tween Tween::start(const Ref<SceneNode>& node, double seconds) {
    Tween tween;
    tween.run_ = std::make_shared<TweenRun>();
    TweenRun& run = *tween.run_;
    // Without a node hasNode stays false. Outside a set-up the run notes the node's present life.
    if (node.record()) {
        run.hasNode = true;
        run.node = node;
        if (!isSetUpOf(*node)) run.life = node.record()->life();
    }
    run.seconds = std::max(seconds, 0.0);
    run.id = ++lastId;
    runs.push_back(tween.run_);
    return tween;
}

// The target sits in the slots that parts names and the rest is 0, which is why moveY passes {0,
// to} and alpha {0, 0, 0, to}.
Tween Tween::change(int what, unsigned parts, const Ref<SceneNode>& node, std::array<float, 4> to,
                    double seconds) {
    Tween tween = start(&*node, seconds);
    tween.run_->what = TweenRun::What(what);
    tween.run_->parts = parts;
    tween.run_->end = to;
    return tween;
}

Tween Tween::move(const Ref<SceneNode>& node, Vec3 to, double seconds) {
    return change(TweenRun::Position, X | Y | Z, node, {to.x, to.y, to.z}, seconds);
}
Tween Tween::moveXY(const Ref<SceneNode>& node, Vec2 to, double seconds) {
    return change(TweenRun::Position, X | Y, node, {to.x, to.y}, seconds);
}
Tween Tween::moveX(const Ref<SceneNode>& node, float to, double seconds) {
    return change(TweenRun::Position, X, node, {to}, seconds);
}
Tween Tween::moveY(const Ref<SceneNode>& node, float to, double seconds) {
    return change(TweenRun::Position, Y, node, {0, to}, seconds);
}
Tween Tween::moveZ(const Ref<SceneNode>& node, float to, double seconds) {
    return change(TweenRun::Position, Z, node, {0, 0, to}, seconds);
}
Tween Tween::moveLocal(const Ref<SceneNode>& node, Vec3 to, double seconds) {
    return change(TweenRun::LocalPosition, X | Y | Z, node, {to.x, to.y, to.z}, seconds);
}
Tween Tween::moveLocalX(const Ref<SceneNode>& node, float to, double seconds) {
    return change(TweenRun::LocalPosition, X, node, {to}, seconds);
}
Tween Tween::moveLocalY(const Ref<SceneNode>& node, float to, double seconds) {
    return change(TweenRun::LocalPosition, Y, node, {0, to}, seconds);
}
Tween Tween::moveLocalZ(const Ref<SceneNode>& node, float to, double seconds) {
    return change(TweenRun::LocalPosition, Z, node, {0, 0, to}, seconds);
}

Tween Tween::scale(const Ref<SceneNode>& node, Vec3 to, double seconds) {
    return change(TweenRun::Scale, X | Y | Z, node, {to.x, to.y, to.z}, seconds);
}
Tween Tween::scale(const Ref<SceneNode>& node, float to, double seconds) {
    return scale(node, Vec3(to, to, to), seconds);
}
Tween Tween::scaleX(const Ref<SceneNode>& node, float to, double seconds) {
    return change(TweenRun::Scale, X, node, {to}, seconds);
}
Tween Tween::scaleY(const Ref<SceneNode>& node, float to, double seconds) {
    return change(TweenRun::Scale, Y, node, {0, to}, seconds);
}
Tween Tween::scaleZ(const Ref<SceneNode>& node, float to, double seconds) {
    return change(TweenRun::Scale, Z, node, {0, 0, to}, seconds);
}

Tween Tween::rotateLocal(const Ref<SceneNode>& node, Vec3 euler, double seconds) {
    return change(TweenRun::LocalTurn, X | Y | Z, node, {euler.x, euler.y, euler.z}, seconds);
}
Tween Tween::rotateZ(const Ref<SceneNode>& node, float degrees, double seconds) {
    return change(TweenRun::Turn, Z, node, {0, 0, degrees}, seconds);
}

Tween Tween::alpha(const Ref<SceneNode>& node, float to, double seconds) {
    return change(TweenRun::Tint, Alpha, node, {0, 0, 0, to}, seconds);
}
Tween Tween::colour(const Ref<SceneNode>& node, Colour to, double seconds) {
    return change(TweenRun::Tint, X | Y | Z | Alpha, node, {to.r, to.g, to.b, to.a}, seconds);
}

Tween Tween::value(const Ref<SceneNode>& node, float from, float to, double seconds, Action<float> each) {
    Tween tween = start(node, seconds);
    tween.run_->what = TweenRun::Number;
    tween.run_->parts = X;
    tween.run_->end = {to};
    tween.run_->each = std::move(each);
    return tween.from(from);
}

Tween Tween::bezier(const Ref<SceneNode>& node, BezierPath path, double seconds) {
    Tween tween = start(&*node, seconds);
    tween.run_->what = TweenRun::Path;
    tween.run_->path = std::move(path);
    return tween;
}
Tween Tween::spline(const Ref<SceneNode>& node, const std::vector<Vec3>& points, double seconds) {
    return bezier(node, BezierPath::through(points), seconds);
}

// A tween that is given nothing to change: only its completion counts.
Tween Tween::call(const Ref<SceneNode>& node, double seconds, Action<> action) {
    return start(node, seconds).onComplete(std::move(action));
}

// Options of a tween that is over have no effect.

Tween& Tween::from(Vec3 start) { return from({start.x, start.y, start.z, 0}); }
// The same number in all four slots, so the start fits whichever part the tween changes; for moveY
// that is the second.
Tween& Tween::from(float start) { return from({start, start, start, start}); }
Tween& Tween::from(Colour start) {
    if (!run_) return *this;
    run_->start = {start.r, start.g, start.b, start.a};
    run_->hasStart = true;
    return *this;
}

Tween& Tween::delay(double seconds) {
    if (run_) run_->delay = seconds;
    return *this;
}
Tween& Tween::ease(Easing easing) {
    if (run_) run_->ease = std::move(easing);
    return *this;
}
Tween& Tween::realTime() {
    if (!run_) return *this;
    // Moves began by the distance between the clocks, so the elapsed time stays: begun at 8, with
    // the old clock at 10 and the new one at 25, it becomes 23 and 2 s have still passed. A pause
    // is moved likewise.
    double shift = Time::unscaled() - run_->clock();
    run_->began += shift;
    if (run_->pausedAt) *run_->pausedAt += shift;
    run_->isRealTime = true;
    return *this;
}
Tween& Tween::repeat(int times) {
    if (run_) run_->times = times;
    return *this;
}
Tween& Tween::pingPong(int times) {
    if (run_) run_->isBackAndForth = true;
    return repeat(times);
}
Tween& Tween::turnAlong() {
    if (run_) run_->turnsAlong = true;
    return *this;
}
Tween& Tween::onStart(Action<> action) {
    // Keeps only the last action given, while onComplete() collects them.
    if (run_ && !run_->isOver) run_->onStart = std::move(action);
    return *this;
}
Tween& Tween::onComplete(Action<> action) {
    if (run_ && !run_->isOver) run_->completions.push_back(std::move(action));
    return *this;
}

std::vector<Action<>> Tween::completions() const {
    return run_ ? run_->completions : std::vector<Action<>>();
}
int Tween::id() const { return run_ ? run_->id : 0; }
bool Tween::isRunning() const { return run_ && run_->isAlive(); }
double Tween::elapsed() const { return run_ ? std::max(run_->elapsed(), 0.0) : 0; }
double Tween::duration() const { return run_ ? run_->seconds : 0; }
int Tween::direction() const {
    if (!isRunning() || run_->pausedAt) return 0;
    return run_->isOnWayBack() ? -1 : 1;
}

Tween Tween::byId(int id) {
    auto found =
        std::lower_bound(runs.begin(), runs.end(), id, [](auto& run, int id) { return run->id < id; });
    Tween tween;
    // A run that is over stays listed until advance() erases it, so finding its id isn't enough.
    if (found != runs.end() && (*found)->id == id && (*found)->isAlive()) tween.run_ = *found;
    return tween;
}

void Tween::pause() {
    if (run_ && !run_->pausedAt) run_->pausedAt = run_->clock();
}
void Tween::resume() {
    // began moves on by the length of the pause: begun at 4, paused at 6 and resumed at 9, it
    // becomes 7, and 2 s have passed as before.
    if (run_ && run_->pausedAt) run_->began += run_->clock() - *std::exchange(run_->pausedAt, {});
}

void Tween::cancel(Completions completions) {
    if (isRunning()) run_->finish(completions);
}
void Tween::cancelAll(const Ref<SceneNode>& node, Completions completions) {
    // The count is taken first, so tweens that completions start meanwhile are spared; the size is
    // tested as well, since a completion may shorten the list. A null node cancels nothing, not
    // even tweens without a node.
    for (size_t i = 0, count = node ? runs.size() : 0; i < count && i < runs.size(); ++i)
        if (auto run = runs[i]; run->node == node && run->isAlive()) run->finish(completions);
}

void Tween::advance() {
    // Goes by index and holds each run itself, because a step may start tweens and so move the
    // list's memory. Those lie beyond count and wait for the next advance().
    for (size_t i = 0, count = runs.size(); i < count; ++i) {
        auto run = runs[i];
        if (run->isAlive())
            guarded([&] { run->step(); });
        else if (!run->isOver)
            run->finish(Completions::Skip);
    }
    std::erase_if(runs, [](auto& run) { return run->isOver; });
}

void Tween::reset() {
    // Reads the size anew each round, so tweens started while others end are ended too. Ids begin
    // again only once the list is empty, or it would no longer be sorted.
    for (size_t i = 0; i < runs.size(); ++i)
        if (auto run = runs[i]; !run->isOver) run->finish(Completions::Skip);
    runs.clear();
    lastId = 0;
}

}
