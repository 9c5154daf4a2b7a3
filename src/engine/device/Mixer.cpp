#include "engine/device/Mixer.h"

#include "engine/base/Log.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>
#include <dlfcn.h>

namespace engine {

namespace {

constexpr int channelCount = 32;

bool isOpen = false;
std::array<unsigned, channelCount> uses; // tells the sounds apart that a channel played one after the other

Mixer::Voice voiceOf(int channel) { return int(uses[channel] * channelCount + channel + 1); }

// -1 when the voice has ended and its channel may play another one.
int channelOf(Mixer::Voice voice) {
    int channel = (voice - 1) % channelCount;
    return isOpen && voice > 0 && voiceOf(channel) == voice ? channel : -1;
}

void ignore(const char*, int, const char*, int, const char*, ...) {}

// Without a sound card ALSA writes ten lines to the error output, where our one will do.
void silenceAlsa() {
    if (void* setHandler = ::dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"))
        reinterpret_cast<int (*)(decltype(&ignore))>(setHandler)(ignore);
}

int mixVolume(float volume) { return int(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME); }

}

void Mixer::open(bool sound) {
    isOpen = false;
    if (!sound) return;
    silenceAlsa();
    isOpen = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0;
    if (!isOpen) return Log::warning(std::string("no sound: ") + SDL_GetError());
    Mix_AllocateChannels(channelCount);
}

void Mixer::close() {
    if (!std::exchange(isOpen, false)) return;
    Mix_HaltChannel(-1);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Mixer::pauseAll(bool paused) {
    if (isOpen) SDL_PauseAudio(paused);
}

Mixer::Voice Mixer::play(AudioClip& clip, float volume, bool loop) {
    if (!isOpen) return 0;
    if (!clip.decoded) {
        const Bytes& file = clip.file();
        auto* chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1);
        if (!chunk) {
            Log::warning(clip.name + " can't be played: " + Mix_GetError());
            return 0;
        }
        clip.decoded = {chunk, [](Mix_Chunk* chunk) {
                            if (isOpen) Mix_FreeChunk(chunk); // stops it where it still plays
                        }};
    }
    int channel = Mix_PlayChannel(-1, static_cast<Mix_Chunk*>(clip.decoded.get()), loop ? -1 : 0);
    if (channel < 0) return 0; // all are busy
    ++uses[channel];
    Mix_Volume(channel, mixVolume(volume));
    return voiceOf(channel);
}

void Mixer::setVolume(Voice voice, float volume) {
    if (int channel = channelOf(voice); channel >= 0) Mix_Volume(channel, mixVolume(volume));
}
void Mixer::pause(Voice voice) {
    if (int channel = channelOf(voice); channel >= 0) Mix_Pause(channel);
}
void Mixer::resume(Voice voice) {
    if (int channel = channelOf(voice); channel >= 0) Mix_Resume(channel);
}
void Mixer::stop(Voice voice) {
    if (int channel = channelOf(voice); channel >= 0) Mix_HaltChannel(channel);
}

}
