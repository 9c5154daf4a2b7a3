#include "engine/base/Error.h"
#include "packer/Form.h"
#include "packer/Kinds.h"
#include "packer/Sheets.h"
#include "packer/Svg.h"

namespace packer {

using engine::Picture;

namespace {

bool isPicture(const std::string& file) { return findPacking(file) == packPicture; }

// The origin of what isn't drawn here is its middle.
Drawing readPicture(Work& work, const std::string& file, double scale) {
    Bytes bytes = work.read(file);
    if (file.ends_with(".svg")) return drawSvg(bytes, scale);
    auto picture = Picture::fromFile(bytes);
    if (!picture) throw engine::Error("is no picture");
    return {std::move(*picture), {0.5f, 0.5f}};
}

void addTexture(Work& work, const std::string& path, const Picture& picture) {
    auto* pixels = reinterpret_cast<const uint8_t*>(picture.pixels().data());
    work.assets.push_back({path, "Texture", Data::Map{{"width", picture.width}, {"height", picture.height}},
                           Bytes(pixels, pixels + picture.pixels().size() * sizeof(engine::Pixel))});
}

std::string withEnding(const std::string& path, const std::string& ending) {
    return path.substr(0, path.rfind('.')) + ending;
}

}

void packPicture(Work& work) {
    Picture picture = readPicture(work, work.file, 1).picture;
    std::string texture = withEnding(work.path, ".texture");
    work.assets.push_back({work.path, "Sprite",
                           Data::Map{{"texture", engine::AssetLink{texture}},
                                     {"rect", Data::List{0, 0, picture.width, picture.height}}}});
    addTexture(work, texture, picture);
}

void packPictures(Work& work) {
    Source source = work.readYaml(work.file);
    Form form(work, source, {"atlas", "scale", "pixelsPerUnit", "origin", "sprites"});
    double scale = form.number("scale", 1);
    std::string folder = work.file.substr(0, work.file.rfind('/') + 1);
    std::string path = work.path.substr(0, work.path.rfind('/') + 1);
    std::vector<std::string> names;
    std::vector<Picture> pictures;
    std::vector<engine::Vec2> origins;
    for (const std::string& name : work.list(folder)) {
        if (!isPicture(name)) continue;
        try {
            auto [picture, origin] = readPicture(work, folder + name, scale);
            pictures.push_back(std::move(picture));
            origins.push_back(origin);
            names.push_back(name);
        } catch (const std::exception& error) {
            work.error(Place(work.files.pathOf(folder + name)), error.what());
        }
    }

    std::string atlas = form.text("atlas");
    Sheets sheets(pictures, !atlas.empty());
    auto sheetPath = [&](size_t sheet) {
        std::string name = atlas.empty() ? withEnding(names[sheet], "")
                                         : atlas + (sheet ? " " + std::to_string(sheet + 1) : "");
        return path + name + ".texture";
    };
    const Source none;
    const Source& settings = form.find("sprites") ? *form.find("sprites") : none;
    for (auto& [name, place, value] : settings.map)
        if (std::none_of(names.begin(), names.end(),
                         [&](auto& file) { return withEnding(file, "") == name; }))
            work.error(place, "there is no picture " + name);
    for (size_t i = 0; i < pictures.size(); ++i) {
        auto* given = settings.find(withEnding(names[i], ""));
        Form own(work, given ? *given : none, {"border", "pivot"});
        auto& [sheet, x, y] = sheets.places[i];
        Data fields = Data::Map{{"texture", engine::AssetLink{sheetPath(sheet)}},
                                {"rect", Data::List{x, y, pictures[i].width, pictures[i].height}},
                                {"pixelsPerUnit", form.number("pixelsPerUnit", 100)}};
        engine::Vec2 middle = form.flag("origin") ? origins[i] : engine::Vec2(0.5f, 0.5f);
        auto pivot = own.numbers("pivot", {middle.x, middle.y});
        fields.add("pivot", Data::List{pivot[0], pivot[1]});
        if (own.find("border")) {
            Data& border = fields.add("border", Data::List());
            for (double units : own.numbers("border", {0, 0, 0, 0})) border.add(units * scale);
        }
        work.assets.push_back({path + names[i], "Sprite", fields});
    }
    for (size_t i = 0; i < sheets.sheets.size(); ++i) addTexture(work, sheetPath(i), sheets.sheets[i]);
}

}
