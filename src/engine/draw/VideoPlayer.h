// Plays a packed video beside a camera, which it fills. Its pictures are read beside the main thread; it goes by the
// unscaled clock, so that it also plays while the game stands.
//
//   player->path = file;  player->prepared.add({this, &Intro::onPrepared});  player->prepare();
#pragma once

#include "engine/assets/Film.h"
#include "engine/base/Event.h"
#include "engine/base/JobResult.h"
#include "engine/device/AudioSource.h"
#include "engine/draw/SpriteRenderer.h"

namespace engine {

class VideoPlayer : public Scriptlet {
public:
    std::string path; // whatever its ending is
    bool mute = false;

    void prepare(); // `prepared` or `failed` follows in a later frame
    void play();
    void pause();
    void stop(); // nothing is to be seen any more
    bool isPlaying() const { return isPlaying_; }

    double time() const { return time_; }       // seconds
    void setTime(double time) { time_ = time; } // to the length: it ends
    double length() const { return film_ ? film_->length() : 0; }

    Event<> prepared, ended;
    Event<std::string> failed;

    void onFrame() override;
    void onDestroy() override { stop(); }
    static void describe(Describe<VideoPlayer>&);

private:
    struct Opened {
        std::shared_ptr<const Film> film;
        std::optional<Picture> first;
    };
    void onOpened(const JobResult<Opened>& opened);
    void show(size_t picture);
    void take(const std::optional<Picture>& picture);
    void fit();

    std::shared_ptr<const Film> film_;
    Ref<SpriteRenderer> screen_;
    Ref<AudioSource> sound_;
    double time_ = 0;
    size_t shown_ = 0;
    int run_ = 0; // of this film
    bool isPlaying_ = false, isReading_ = false;
};

}
