/*
 * Times software drawing of a board under different amounts of change, and of a single text
 * picture. The board cases go through one template, which builds the scene outside the timed loop,
 * lets a callback alter the first pieces, and steps the engine once per iteration. The difference
 * from the case at rest shows what a kind of change costs. The text case needs no engine and calls
 * the drawing function directly.
 */
#include "engine/Engine.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextPicture.h"

#include <benchmark/benchmark.h>

namespace engine {

namespace {

// A full board as the processor draws it at 1280 x 720: 108 cells with three layers each, art of twice the size that
// it is shown in, and a background.
class Board {
public:
    Board() : engine(options()) {
        Ref<Camera> camera = SceneNode::create("Camera")->add<Camera>();
        camera->node()->setPosition({0, 0, -10});
        camera->size = 3.6f;

        Ref<SpriteRenderer> background = SceneNode::create("Background")->add<SpriteRenderer>();
        background->sprite = disc(2560, 1440, 2000);
        background->sortingOrder = -1;
        std::vector<Ref<Sprite>> art;
        // Twelve textures with radii of 66, 62 and 58 in turn, so that the pieces don't all share
        // one picture.
        for (int i = 0; i < 12; i++) art.push_back(disc(140, 140, 66 - i % 3 * 4));
        for (int cell = 0; cell < 108; cell++)
            for (int layer = 0; layer < 3; layer++) {
                Ref<SceneNode> node = SceneNode::create("Layer");
                // Twelve columns and nine rows, centred on the origin: x runs from -3.85 to 3.85
                // and y from -2.8 to 2.8.
                node->setPosition({float(cell % 12) * 0.7f - 3.85f, float(cell / 12) * 0.7f - 2.8f, 0});
                node->setLocalScale({0.5f, 0.5f, 1});
                pieces.push_back(node->add<SpriteRenderer>());
                pieces.back()->sprite = art[(cell * 7 + layer) % art.size()];
                pieces.back()->sortingOrder = layer;
            }
        for (int i = 0; i < 10; i++) engine.step(1 / 60.0);
    }

    // Declared before the pieces, so that it is destroyed after their references are released.
    Engine engine;
    std::vector<Ref<SpriteRenderer>> pieces;

private:
    static Options options() {
        Options options = Options::test();
        options.display = Display::Picture;
        return options;
    }
    static Ref<Sprite> disc(int width, int height, float radius) {
        Ref<Texture> texture = Texture::create(width, height);
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++) {
                // The distance to the rim, positive inside. Clamped to 0..1 it gives a soft edge
                // one pixel wide: with radius 66, a pixel 65.5 from the middle gets alpha 127. The
                // background's radius of 2000 exceeds its half diagonal of about 1469, so it is
                // opaque everywhere.
                float inside = radius - std::hypot(float(x) - float(width) / 2, float(y) - float(height) / 2);
                texture->pixels()[size_t(y) * width + x] = {uint8_t(x), uint8_t(y), 200,
                                                            uint8_t(std::clamp(inside, 0.f, 1.f) * 255)};
            }
        auto sprite = Sprite::create(texture, {0, 0, float(width), float(height)});
        // The background becomes 12.8 x 7.2 units. A small disc becomes 1.4 units, which the
        // node's scale halves to 0.7, just the spacing of the cells.
        sprite->pixelsPerUnit = width > 1000 ? 200 : 100;
        return sprite;
    }
};

// `change` gets each piece with its number and the number of the frame.
template<class Change> void drawBoard(benchmark::State& state, int changing, const Change& change) {
    Board board;
    int frame = 0;
    for (auto _ : state) {
        frame++;
        for (int i = 0; i < changing; i++) change(*board.pieces[i], i, frame);
        board.engine.step(1 / 60.0);
    }
}

void still(benchmark::State& state) {
    drawBoard(state, 0, [](auto&...) {});
}
void allMove(benchmark::State& state) {
    drawBoard(state, 324, [](SpriteRenderer& piece, int i, int frame) {
        // The steps follow a sine and nearly cancel out over some 126 frames, so the pieces swing
        // instead of drifting out of the picture.
        piece.node()->translate({0, std::sin(float(frame + i) * 0.05f) * 0.031f, 0});
    });
}
void sixtyScaleOrFade(benchmark::State& state) {
    drawBoard(state, 60, [](SpriteRenderer& piece, int i, int frame) {
        // Swings between 0.5 and 1, shifted a little from piece to piece. Odd pieces take it as
        // alpha and even ones as scale, halved to stay at or below their usual 0.5.
        float share = 0.75f + 0.25f * std::sin(float(frame + i) * 0.05f);
        if (i % 2)
            piece.colour.a = share;
        else
            piece.node()->setLocalScale({share / 2, share / 2, 1});
    });
}
void allTurn(benchmark::State& state) {
    drawBoard(state, 324, [](SpriteRenderer& piece, int, int) { piece.node()->rotate({0, 0, 1.3f}); });
}

// A counter with a rim that shows another number in each frame.
void counter(benchmark::State& state) {
    Ref<Font> font = new Font;
    font->files.emplace_back().data = new FileAsset;
    std::ifstream file("/usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf", std::ios::binary);
    font->files[0].data->onBytes({std::istreambuf_iterator<char>(file), {}});
    TextStyle style;
    style.font = font;
    TextLook look;
    look.rimColour = {0, 0, 0};
    look.rim = 3;
    int number = 1000;
    // The number rises in each iteration, so no text is drawn twice and a kept picture would be of
    // no use.
    for (auto _ : state)
        benchmark::DoNotOptimize(
            TextPicture::draw({std::to_string(++number), style, {200, 50}}, look, 1).picture.width);
}

}

BENCHMARK(counter)->Name("Drawing/Counter")->Unit(benchmark::kMicrosecond);
BENCHMARK(still)->Name("Drawing/BoardAtRest")->Unit(benchmark::kMillisecond);
BENCHMARK(allMove)->Name("Drawing/AllMove")->Unit(benchmark::kMillisecond);
BENCHMARK(sixtyScaleOrFade)->Name("Drawing/60ScaleOrFade")->Unit(benchmark::kMillisecond);
BENCHMARK(allTurn)->Name("Drawing/AllTurn")->Unit(benchmark::kMillisecond);

}
