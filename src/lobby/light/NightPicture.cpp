/*
 * Tints the image on its own node once, at creation, if the mark of night is stored.
 */
#include "lobby/light/NightPicture.h"

#include "engine/device/Prefs.h"
#include "engine/ui/Image.h"

namespace game {

DESCRIBE(NightPicture) {
    d.base<Scriptlet>();
    d.field("nightColor", &NightPicture::nightColor);
}

void NightPicture::onCreate() {
    if (Prefs::has(nightPref)) node()->get<Image>()->colour = nightColor;
}

}
