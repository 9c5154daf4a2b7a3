/*
 * Plays the named sound at each click of the button on the same node.
 */
#include "ui/sound/ButtonClickSound.h"

#include "engine/ui/Button.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(ButtonClickSound) {
    d.base<Scriptlet>();
    d.field("clickSound", &ButtonClickSound::clickSound).tag("names", "sounds");
}

void ButtonClickSound::onCreate() {
    // Without a button nothing is hooked up, but playSound can still be called directly.
    if (auto button = node()->get<Button>()) button->onClick.add({this, &ButtonClickSound::playSound});
}

void ButtonClickSound::playSound() { AudioManager::instance()->soundController().play(clickSound); }

}
