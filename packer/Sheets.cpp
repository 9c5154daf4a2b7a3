#include "packer/Sheets.h"

namespace packer {

using engine::Picture;
using engine::Pixel;

namespace {

constexpr int sheetSize = 2048;
constexpr int rim = 4; // serves down to a quarter of the size, where four pixels have become one

void draw(const Picture& picture, Picture& sheet, int left, int bottom) {
    for (int y = -rim; y < picture.height + rim; ++y)
        for (int x = -rim; x < picture.width + rim; ++x) {
            int fromX = std::clamp(x, 0, picture.width - 1), fromY = std::clamp(y, 0, picture.height - 1);
            sheet.pixels()[size_t(bottom + y) * size_t(sheet.width) + size_t(left + x)] =
                picture.pixels()[size_t(fromY) * size_t(picture.width) + size_t(fromX)];
        }
}

}

// Rows of pictures, the highest first. One that is too large for that has a sheet of its own.
Sheets::Sheets(const std::vector<Picture>& pictures) : places(pictures.size()) {
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), size_t(0));
    std::stable_sort(order.begin(), order.end(),
                     [&](size_t a, size_t b) { return pictures[a].height > pictures[b].height; });

    struct Size {
        int width = 0, height = 0;
    };
    std::vector<Size> sizes;
    std::optional<size_t> open; // the sheet that is being filled
    int x = 0, row = 0;         // its next free place, and where its present row starts
    for (size_t i : order) {
        int width = pictures[i].width + 2 * rim, height = pictures[i].height + 2 * rim;
        if (width > sheetSize / 2 || height > sheetSize / 2) {
            places[i] = {sizes.size(), 0, 0};
            sizes.push_back({pictures[i].width, pictures[i].height});
            continue;
        }
        if (open && x + width > sheetSize) {
            x = 0;
            row = sizes[*open].height;
        }
        if (!open || row + height > sheetSize) {
            open = sizes.size();
            sizes.emplace_back();
            x = row = 0;
        }
        places[i] = {*open, x + rim, row + rim};
        x += width;
        sizes[*open] = {std::max(sizes[*open].width, x), std::max(sizes[*open].height, row + height)};
    }

    for (const Size& size : sizes) sheets.emplace_back(size.width, size.height);
    for (size_t i = 0; i < pictures.size(); ++i) {
        auto& [sheet, left, bottom] = places[i];
        if (sheets[sheet].width == pictures[i].width && sheets[sheet].height == pictures[i].height)
            sheets[sheet] = pictures[i];
        else
            draw(pictures[i], sheets[sheet], left, bottom);
    }
}

}
