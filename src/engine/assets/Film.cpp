/*
 * Writes a film as one run of bytes and reads it back. Both directions must keep the same order:
 * mark, frame rate, number of pictures, pictures, sound.
 */
#include "engine/assets/Film.h"

#include "engine/assets/ByteReader.h"
#include "engine/assets/ByteWriter.h"

namespace engine {

namespace {

constexpr std::string_view filmMark = "film 1";

std::string_view textOf(const Bytes& bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

}

Bytes Film::write() const {
    ByteWriter out;
    out.text(filmMark);
    out.number(framesPerSecond);
    out.size(pictures.size());
    for (auto& picture : pictures) out.text(textOf(picture));
    out.text(textOf(sound));
    return std::move(out.bytes);
}

Film Film::read(std::span<const uint8_t> bytes) {
    ByteReader in(bytes);
    if (in.text() != filmMark) throw DamagedData("this is no packed video");
    Film film;
    film.framesPerSecond = in.number();
    film.pictures.resize(in.count());
    for (auto& picture : film.pictures) {
        auto text = in.text();
        picture.assign(text.begin(), text.end());
    }
    auto sound = in.text();
    film.sound.assign(sound.begin(), sound.end());
    // length() divides by the rate, so 0 is refused. Written as !(x > 0), the test also catches
    // NaN, which x <= 0 would let through.
    if (film.pictures.empty() || !(film.framesPerSecond > 0)) throw DamagedData("the video shows nothing");
    return film;
}

}
