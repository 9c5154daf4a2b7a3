/*
 * Packs a video's description, its pictures in the order listed and its sound, if given, into one
 * FileAsset.
 */
#include "engine/assets/Film.h"
#include "packer/Form.h"
#include "packer/Kinds.h"

namespace packer {

void packVideo(Work& work) {
    Source source = work.readOwn("video");
    Form form(work, source, {"video", "framesPerSecond", "pictures", "sound"});
    std::string folder = work.file.substr(0, work.file.rfind('/') + 1);
    auto read = [&](const Source& name) {
        // Looking in the list first gives a message at the name's own place when the file is
        // missing. Empty bytes then stand in for it, so that the remaining names are checked too.
        auto files = work.list(folder);
        if (std::ranges::count(files, name.word)) return work.read(folder + name.word);
        work.error(name.place, "there is no file " + name.word + " beside it");
        return Bytes();
    };
    engine::Film film;
    film.framesPerSecond = form.number("framesPerSecond", film.framesPerSecond);
    for (const Source& name : form.list("pictures")) film.pictures.push_back(read(name));
    if (const Source* sound = form.find("sound")) film.sound = read(*sound);
    // Also catches a rate of zero or less.
    if (film.pictures.empty() || film.framesPerSecond <= 0)
        return work.error(source.place, "a video has pictures, and some of them a second");
    work.assets.push_back({work.path, "FileAsset", Data(), film.write()});
}

}
