#include "packer/Pictures.h"
#include "engine/assets/Compression.h"
#include "engine/assets/PictureCompression.h"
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

// Of flat colours and empty places the usual way leaves a twentieth, and brings them back sooner.
Bytes packPainted(const Picture& picture, const Bytes& pixels) {
    constexpr size_t small = 80 * 80;
    if (picture.pixels().size() < small) return {};
    size_t usual = engine::Compression::pack(pixels).size();
    if (usual * 12 < pixels.size()) return {};
    Bytes packed = engine::PictureCompression::pack(picture);
    return packed.size() * 3 < usual * 2 ? packed : Bytes();
}

void addTexture(Work& work, const std::string& path, const Picture& picture) {
    auto* first = reinterpret_cast<const uint8_t*>(picture.pixels().data());
    Bytes pixels(first, first + picture.pixels().size() * sizeof(engine::Pixel));
    Bytes packed = packPainted(picture, pixels);
    work.assets.push_back({path, "Texture", Data::Map{{"width", picture.width}, {"height", picture.height}},
                           std::move(pixels), std::move(packed)});
}

std::string withEnding(const std::string& path, const std::string& ending) {
    return path.substr(0, path.rfind('.')) + ending;
}

// Cuts a picture into squares. Those without anything in them are left out.
Data packSquares(Work& work, const std::string& texture, const Picture& picture, int size) {
    std::vector<Picture> squares;
    std::vector<std::pair<int, int>> corners;
    for (int y = 0; y < picture.height; y += size)
        for (int x = 0; x < picture.width; x += size) {
            Picture square =
                picture.cut(x, y, std::min(size, picture.width - x), std::min(size, picture.height - y));
            if (std::ranges::all_of(square.pixels(), [](engine::Pixel pixel) { return pixel.a == 0; }))
                continue;
            squares.push_back(std::move(square));
            corners.emplace_back(x, y);
        }
    Sheets sheets(squares);
    if (sheets.sheets.size() != 1) throw engine::Error("doesn't fit into a texture, or is empty");
    addTexture(work, texture, sheets.sheets[0]);
    Data pieces = Data::List();
    for (size_t i = 0; i < squares.size(); ++i) {
        auto& place = sheets.places[i];
        pieces.add(Data::Map{{"rect", Data::List{place.x, place.y, squares[i].width, squares[i].height}},
                             {"at", Data::List{corners[i].first, corners[i].second}}});
    }
    return pieces;
}

// As packTogether().
std::vector<Data> packAlone(Work& work, const std::string& path, const std::vector<std::string>& names,
                            const std::vector<Picture>& pictures, int squares) {
    std::vector<Data> looks;
    for (size_t i = 0; i < pictures.size(); ++i) {
        std::string texture = path + withEnding(names[i], ".texture");
        looks.push_back(Data::Map{{"texture", engine::AssetLink{texture}},
                                  {"rect", Data::List{0, 0, pictures[i].width, pictures[i].height}}});
        if (squares > 0)
            looks.back().add("pieces", packSquares(work, texture, pictures[i], squares));
        else
            addTexture(work, texture, pictures[i]);
    }
    return looks;
}

}

std::vector<Data> packTogether(Work& work, const std::string& atlas, const std::vector<Picture>& pictures) {
    Sheets sheets(pictures);
    auto sheetPath = [&](size_t sheet) {
        return atlas + (sheet ? " " + std::to_string(sheet + 1) : "") + ".texture";
    };
    for (size_t i = 0; i < sheets.sheets.size(); ++i) addTexture(work, sheetPath(i), sheets.sheets[i]);
    std::vector<Data> looks;
    for (size_t i = 0; i < pictures.size(); ++i) {
        auto& [sheet, x, y] = sheets.places[i];
        looks.push_back(Data::Map{{"texture", engine::AssetLink{sheetPath(sheet)}},
                                  {"rect", Data::List{x, y, pictures[i].width, pictures[i].height}}});
    }
    return looks;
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
    Form form(work, source, {"atlas", "squares", "scale", "pixelsPerUnit", "origin", "sprites"});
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
    const Source none;
    const Source& settings = form.find("sprites") ? *form.find("sprites") : none;
    for (auto& [name, place, value] : settings.map)
        if (std::none_of(names.begin(), names.end(),
                         [&](auto& file) { return withEnding(file, "") == name; }))
            work.error(place, "there is no picture " + name);

    std::vector<Data> looks = form.text("atlas").empty()
                                  ? packAlone(work, path, names, pictures, int(form.number("squares", 0)))
                                  : packTogether(work, path + form.text("atlas"), pictures);
    for (size_t i = 0; i < pictures.size(); ++i) {
        auto* given = settings.find(withEnding(names[i], ""));
        Form own(work, given ? *given : none, {"border", "pivot"});
        Data& fields = looks[i];
        fields.add("pixelsPerUnit", form.number("pixelsPerUnit", 100));
        engine::Vec2 middle = form.flag("origin") ? origins[i] : engine::Vec2(0.5f, 0.5f);
        auto pivot = own.numbers("pivot", {middle.x, middle.y});
        fields.add("pivot", Data::List{pivot[0], pivot[1]});
        if (own.find("border")) {
            Data& border = fields.add("border", Data::List());
            for (double units : own.numbers("border", {0, 0, 0, 0})) border.add(units * scale);
        }
        work.assets.push_back({path + names[i], "Sprite", fields});
    }
}

}
