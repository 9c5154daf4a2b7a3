/*
 * Writes a photo to the sandbox as PNG, and reads it back at creation into the image of its own
 * node, large enough to cover the window. The preference wasTaken joins the two: keep() sets it,
 * and without it onCreate() leaves the image alone.
 */
#include "app/scenes/LastDayPhoto.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "engine/base/Workers.h"
#include "engine/device/Prefs.h"
#include "engine/device/Screen.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(LastDayPhoto) { d.base<Scriptlet>(); }

void LastDayPhoto::keep(const Ref<Texture>& photo) {
    if (!photo) return;
    // Only encoding and writing go to the worker; the picture and the path are made before, by the
    // caller.
    Workers::run([picture = Picture(*photo), file = FileUtils::getSandBoxPathToFile(fileName)] {
        Bytes png = picture.toPng();
        FileWriter::writeNow(file, {reinterpret_cast<const char*>(png.data()), png.size()});
    });
    Prefs::setText(wasTaken, "1"); // goes when the player begins anew
}

// As high as the window, or higher where that has become wider.
void LastDayPhoto::onCreate() {
    if (!Prefs::has(wasTaken)) return;
    auto file = FileWriter::read(FileUtils::getSandBoxPathToFile(fileName));
    auto photo = file ? Texture::fromFile({reinterpret_cast<const uint8_t*>(file->data()), file->size()})
                      : Ref<Texture>();
    if (!photo) return;
    constexpr float windowHeight = 720;
    float aspect = float(photo->width) / float(photo->height);
    // A photo of 1600 x 900 in a window of 2:1 becomes 810 high and 1440 wide; in a narrower
    // window it stays 720 high.
    float height = windowHeight * std::max(1.f, Screen::size().x / Screen::size().y / aspect);
    node()->get<Image>()->sprite = Sprite::create(photo, {0, 0, float(photo->width), float(photo->height)});
    node()->get<Image>()->colour = Colour(); // it has the light of its evening
    node()->get<UiRect>()->setSizeDelta({height * aspect, height});
}

}
