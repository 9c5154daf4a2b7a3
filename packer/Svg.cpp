/*
 * Turns SVG bytes into a bottom-up picture with straight alpha. librsvg parses the bytes and gives
 * the drawing's box, which sets the size of a cairo surface; the drawing is rendered there and
 * fromCairo converts the pixels. The origin tells where the point 0 0 fell. Failures leave as an
 * Error.
 */
#include "packer/Svg.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"

#include <librsvg/rsvg.h>

namespace packer {

using engine::Error;
using engine::Picture;

namespace {

// Rows count from the top in cairo, and colours have alpha multiplied in.
Picture fromCairo(cairo_surface_t* surface) {
    // Cairo may hold back drawing, so it is flushed before its memory is read directly.
    cairo_surface_flush(surface);
    Picture picture(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
    const uint8_t* rows = cairo_image_surface_get_data(surface);
    for (int y = 0; y < picture.height; ++y) {
        auto* row =
            reinterpret_cast<const uint32_t*>(rows + ptrdiff_t(y) * cairo_image_surface_get_stride(surface));
        // Turns the rows over: in a picture 4 high, cairo's row 0 becomes row 3.
        engine::Pixel* to = &picture.pixels()[size_t(picture.height - 1 - y) * size_t(picture.width)];
        for (int x = 0; x < picture.width; ++x) {
            uint32_t alpha = row[x] >> 24;
            auto part = [&](int shift) {
                // Divides alpha out again, rounded: 64 stored under alpha 128 gives (64 * 255 +
                // 64) / 128 = 128. Alpha 0 would divide by zero, and so gives black.
                return alpha ? uint8_t(std::min(255u, ((row[x] >> shift & 255) * 255 + alpha / 2) / alpha))
                             : uint8_t(0);
            };
            to[x] = {part(16), part(8), part(0), uint8_t(alpha)};
        }
    }
    return picture;
}

}

// A box of -10 -20 40 80 at scale 2 gives 80 by 160 pixels and the origin 0.25 0.75: 20 / 80 from
// the left, and 1 - 40 / 160 from the bottom.
Drawing drawSvg(const engine::Bytes& file, double scale) {
    GError* error = nullptr;
    std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> svg(
        rsvg_handle_new_from_data(file.data(), file.size(), &error), g_object_unref);
    auto fail = [&] {
        // The message belongs to the GError, so it is copied before that is freed.
        std::string text = error ? engine::Text::trim(error->message) : "is no picture";
        g_clear_error(&error);
        throw Error(text);
    };
    if (!svg) fail();

    gboolean hasWidth, hasHeight, hasBox;
    RsvgLength width, height;
    RsvgRectangle box;
    rsvg_handle_get_intrinsic_dimensions(svg.get(), &hasWidth, &width, &hasHeight, &height, &hasBox, &box);
    if (!hasBox) box = {0, 0, width.length, height.length};
    // The 0.001 keeps rounding noise from adding a pixel: 64.0005 stays 64, while 64.5 becomes 65.
    RsvgRectangle area{0, 0, std::ceil(box.width * scale - 0.001), std::ceil(box.height * scale - 0.001)};
    // Written as a negation so that NaN, which fails each comparison, is refused too.
    if (!(area.width >= 1 && area.height >= 1 && area.width <= 8192 && area.height <= 8192))
        throw Error("has no size between 1 and 8192 pixels");

    std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(area.width), int(area.height)),
        cairo_surface_destroy);
    std::unique_ptr<cairo_t, decltype(&cairo_destroy)> cairo(cairo_create(surface.get()), cairo_destroy);
    if (!rsvg_handle_render_document(svg.get(), cairo.get(), &area, &error)) fail();
    // The picture hangs in the area by its upper left corner.
    return {fromCairo(surface.get()),
            {float(-box.x * scale / area.width), float(1 + box.y * scale / area.height)}};
}

}
