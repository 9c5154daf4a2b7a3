// Lets a text appear letter by letter. It sits on the label.
#pragma once

namespace game {

class ITypewriterEffect {
public:
    virtual ~ITypewriterEffect() = default;

    virtual bool isPlaying() const = 0;
    virtual void pause() = 0;
    virtual void unpause() = 0;
    virtual void play() = 0; // the label's present text
    virtual void stop() = 0; // shows all of it
    virtual void setStartDelay(float seconds) = 0;
};

}
