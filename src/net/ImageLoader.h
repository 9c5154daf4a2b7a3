// Shows pictures from the internet. Each is fetched once and then comes from the player's folder, as long as it is seen.
//
//   loader->loadSpriteByUrl(url, {this, &Avatar::onPicture});      absent: it can't be had, or is too large
//
// The answer ends with this component.
#pragma once

#include "core/game.h"
#include "engine/assets/Sprite.h"
#include "engine/base/Action.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ImageLoader : public Scriptlet {
public:
    static constexpr size_t mostBytes = 4 << 20; // of a file
    static constexpr int longestSide = 4096;     // pixels
    static constexpr size_t mostFiles = 300;     // in the folder; those go that were seen longest ago

    // Of a larger picture only the lower left part is taken.
    void loadSpriteByUrl(const std::string& url, Action<Ref<Sprite>> done, int width = longestSide,
                         int height = longestSide) {
        startSteplet(load(url, std::move(done), width, height));
    }

    static void describe(Describe<ImageLoader>&);

private:
    Steplet load(std::string url, Action<Ref<Sprite>> done, int width, int height);
};

}
