#include "engine/draw/VideoPlayer.h"

#include "engine/base/Files.h"
#include "engine/base/Workers.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"

namespace engine {

DESCRIBE(VideoPlayer) {
    d.base<Scriptlet>();
    d.field("path", &VideoPlayer::path);
    d.field("mute", &VideoPlayer::mute);
}

void VideoPlayer::prepare() {
    stop();
    auto open = [path = path] {
        std::ifstream in(path, std::ios::binary);
        if (!in) throw Error("there is no video " + path);
        Bytes bytes{std::istreambuf_iterator<char>(in), {}};
        auto film = std::make_shared<const Film>(Film::read(bytes));
        return Opened{film, Picture::fromFile(film->pictures[0])};
    };
    Workers::run(open, {this, [this, run = run_](const JobResult<Opened>& opened) {
                            if (run == run_) onOpened(opened);
                        }});
}

void VideoPlayer::onOpened(const JobResult<Opened>& opened) {
    try {
        film_ = opened->film;
    } catch (const std::exception& error) {
        return failed.raise(error.what());
    }
    screen_ = SceneNode::create("Video", node())->add<SpriteRenderer>();
    screen_->node()->layer = node()->layer;
    screen_->node()->setActive(false);
    take(opened->first);
    if (!film_->sound.empty()) {
        sound_ = screen_->node()->add<AudioSource>();
        sound_->clip = AudioClip::fromFile(film_->sound);
        sound_->role = SoundRole::Music;
    }
    prepared.raise();
}

void VideoPlayer::play() {
    if (!film_ || isPlaying_) return;
    isPlaying_ = true;
    bool isNew = !screen_->node()->isActive();
    screen_->node()->setActive(true);
    fit();
    if (!sound_) return;
    sound_->mute = mute;
    isNew ? sound_->play() : sound_->resume();
}

void VideoPlayer::pause() {
    isPlaying_ = false;
    if (sound_) sound_->pause();
}

void VideoPlayer::stop() {
    ++run_;
    isPlaying_ = isReading_ = false;
    if (screen_) destroy(screen_->node());
    screen_ = nullptr;
    film_ = nullptr;
    time_ = 0;
    shown_ = 0;
}

void VideoPlayer::onFrame() {
    if (!film_) return;
    if (isPlaying_) time_ += Time::unscaledDelta();
    if (sound_) sound_->mute = mute;
    if (time_ < length()) return show(size_t(std::max(time_, 0.) * film_->framesPerSecond));
    isPlaying_ = false;
    film_ = nullptr; // it ends once
    ended.raise();
}

// Pictures that can't be read in time are left out.
void VideoPlayer::show(size_t picture) {
    if (picture == shown_ || isReading_ || picture >= film_->pictures.size()) return;
    isReading_ = true;
    shown_ = picture;
    auto read = [film = film_, picture] { return Picture::fromFile(film->pictures[picture]); };
    Workers::run(read, {this, [this, run = run_](const JobResult<std::optional<Picture>>& result) {
                            if (run != run_) return;
                            isReading_ = false;
                            take(result.value());
                        }});
}

void VideoPlayer::take(const std::optional<Picture>& picture) {
    if (!picture || !screen_) return;
    Ref<Texture> texture = new Texture(*picture);
    texture->apply();
    screen_->sprite = Sprite::create(texture, Rect(0, 0, float(texture->width), float(texture->height)));
    fit();
}

// Over everything that the camera shows; what is too much of the picture lies outside.
void VideoPlayer::fit() {
    auto camera = node()->get<Camera>();
    if (!camera || !screen_->sprite) return;
    Vec3 low = camera->viewportToWorld({0, 0, 1}), high = camera->viewportToWorld({1, 1, 1});
    Vec2 seen = (high - low).xy(), own = screen_->sprite->size();
    float scale = std::max(seen.x / own.x, seen.y / own.y);
    screen_->node()->setPosition((low + high) / 2);
    screen_->node()->setLocalScale({scale, scale, 1});
}

}
