/*
 * Keeps playlists by name and runs requests for a piece as steplets on the immortal runner, so
 * they outlast the scene that asked. Each request takes a number from requests_; once its piece is
 * loaded it goes on only if that number is still the latest, and writes it to carriedOut_, which
 * ends an older mix. During a mix currentSound_ is the old piece and nextSound_ the new one.
 */
#include "ui/sound/MusicController.h"

#include "core/steplets/StepletRunner.h"
#include "engine/base/Log.h"
#include "engine/scene/Time.h"

namespace game {

void MusicController::registerPlaylist(const std::shared_ptr<PlayList>& playList) {
    playlistsByName_[playList->name] = playList;
    if (!currentPlaylist_) currentPlaylist_ = playList;
    updateMute();
}

void MusicController::unregisterPlaylist(const std::shared_ptr<PlayList>& playList) {
    auto found = playlistsByName_.find(playList->name);
    // Another playlist may have taken this name since, and its entry must stay.
    if (found != playlistsByName_.end() && found->second == playList) playlistsByName_.erase(found);
    if (currentPlaylist_ != playList) return;
    currentPlaylist_ = nullptr;
    if (currentSound_) currentSound_->stop();
    currentSound_ = {};
}

bool MusicController::trySwitchPlaylist(const std::string& shortName) {
    auto found = playlistsByName_.find(shortName);
    if (found == playlistsByName_.end()) return false;
    currentPlaylist_ = found->second;
    return true;
}

Ref<AbstractSound> MusicController::findTrack(const std::string& shortName) const {
    Ref<AbstractSound> track;
    if (currentPlaylist_ && !shortName.empty()) currentPlaylist_->tryGetTrack(shortName, track);
    return track;
}

void MusicController::play(const std::string& shortName) {
    if (auto track = findTrack(shortName))
        StepletRunner::immortalInstance()->runSteplet(playSteplet(track, ++requests_));
}

void MusicController::playDuckingMix(const std::string& shortName) {
    auto track = findTrack(shortName);
    if (!track) return;
    // Counts even if the piece plays already: older requests that are still loading then give up,
    // while carriedOut_ stays as it is and a mix towards this piece runs on.
    int request = ++requests_;
    // In a mix the new piece is what counts: while A melts into B, a request for B ends here and
    // one for A mixes back.
    if (track->isPlaying() && track == (nextSound_ ? nextSound_ : currentSound_)) return;
    StepletRunner::immortalInstance()->runSteplet(duckingMixSteplet(track, request));
}

void MusicController::playPlaylist(const std::string& playlistName) {
    if (trySwitchPlaylist(playlistName) && !currentPlaylist_->tracks.empty())
        playDuckingMix(currentPlaylist_->tracks[0]->shortName);
}

void MusicController::end(const Ref<AbstractSound>& track) {
    if (!track) return;
    // Stopped before the volume goes back up, so that the jump isn't heard.
    track->stop();
    track->setVolume(track->defaultVolume());
    track->unload();
}

// In place of what plays now.
void MusicController::start(const Ref<AbstractSound>& track) {
    // The same piece isn't ended, since unload() could take away the clip that play() needs.
    if (currentSound_ != track) end(currentSound_);
    track->setVolume(track->defaultVolume());
    track->play();
    currentSound_ = track;
}

// Leaves at most one other piece beside the next one: of two that were melting into each other the louder.
void MusicController::settle(const Ref<AbstractSound>& next) {
    auto melting = std::exchange(nextSound_, {});
    if (!melting || melting == next) return;
    // With the old piece at 0.3 and the one melting in at 0.7, a request for a third ends the old
    // one and makes the other currentSound_. If the old piece itself is wanted again, the swap
    // happens at any volume.
    bool isLouder = !currentSound_ || currentSound_ == next || melting->volume() > currentSound_->volume();
    if (isLouder) std::swap(melting, currentSound_);
    // On the way back to the old piece the swap has put it into melting, and it must play on.
    if (melting != next) end(melting);
}

Steplet MusicController::playSteplet(Ref<AbstractSound> track, int request) {
    track->load();
    while (track && !track->isLoaded()) co_yield nullptr;
    if (!track || request != requests_) co_return;
    carriedOut_ = request;
    settle(track);
    start(track);
}

Steplet MusicController::duckingMixSteplet(Ref<AbstractSound> track, int request) {
    track->load();
    while (track && !track->isLoaded()) co_yield nullptr;
    if (!track || request != requests_) co_return;
    carriedOut_ = request;
    settle(track);
    // A piece can't be mixed with itself: end(currentSound_) after the loop would stop it.
    if (currentSound_ == track && track->isPlaying()) co_return;
    if (!currentSound_ || !currentSound_->isPlaying()) {
        start(track);
        co_return;
    }

    nextSound_ = track;
    // Both volumes are taken as they stand, so a mix that breaks off another goes on without a
    // jump.
    float from = 0, old = currentSound_->volume();
    if (track->isPlaying()) {
        from = track->volume();
    } else {
        track->setVolume(0);
        track->play();
    }
    // Steps of 0.5 s give shares of 0.25, 0.5, 0.75, 1 and, as 2 still passes the test, 1 again.
    // The loop runs out only beyond mixSeconds, so the last share is 1.
    for (double elapsed = 0; elapsed <= mixSeconds;) {
        elapsed += Time::unscaledDelta();
        auto share = float(std::min(elapsed / mixSeconds, 1.0));
        track->setVolume(from + (track->defaultVolume() - from) * share);
        if (currentSound_) currentSound_->setVolume(old * (1 - share));
        co_yield nullptr;
        // Compared with carriedOut_ and not requests_, so that the mix goes on while a newer piece
        // is still loading. Nothing is tidied up here, as settle() has already sorted out both
        // pieces.
        if (request != carriedOut_) co_return; // another one has taken over
        if (!track) {
            // The new piece is gone, so the old one returns to its full volume.
            if (currentSound_) currentSound_->setVolume(currentSound_->defaultVolume());
            co_return;
        }
    }
    end(currentSound_);
    currentSound_ = std::exchange(nextSound_, {});
}

void MusicController::fade(const std::string& playlistName, float to, float time) {
    if (!trySwitchPlaylist(playlistName))
        return Log::info("Requested fading playlist not found :: " + playlistName);
    StepletRunner::immortalInstance()->runSteplet(fadeSteplet(currentPlaylist_->volume(), to, time));
}

Steplet MusicController::fadeSteplet(float from, float to, float time) {
    for (float elapsed = 0; elapsed <= time;) {
        elapsed += float(Time::delta());
        // A time of 0 would divide by zero and takes the whole step at once; a negative one skips
        // the loop and leaves it to the last line.
        float share = time > 0 ? std::min(1.f, elapsed / time) : 1;
        if (currentPlaylist_) currentPlaylist_->setVolume(from + (to - from) * share);
        co_yield nullptr;
    }
    if (currentPlaylist_) currentPlaylist_->setVolume(to);
}

void MusicController::setMute(bool mute) {
    mute_ = mute;
    updateMute();
}

void MusicController::muteTemporary(const Ref<Object>& source) {
    if (std::ranges::count(muteSources_, source))
        return Log::error("Trying to add mute source for second time");
    muteSources_.push_back(source);
    updateMute();
}

void MusicController::unmuteTemporary(const Ref<Object>& source) {
    std::erase(muteSources_, source);
    updateMute();
}

void MusicController::updateMute() {
    // A source destroyed before it let go would otherwise hold the mute for good.
    std::erase_if(muteSources_, [](auto& source) { return !source; });
    for (auto& [name, playList] : playlistsByName_) playList->setMute(mute_ || !muteSources_.empty());
}

}
