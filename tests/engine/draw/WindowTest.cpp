/*
 * Opens windows on SDL video drivers that need no screen and checks what comes through to Input,
 * Device and the painter. The tests push SDL events by hand, let takeEvents() fetch them and then
 * run engine frames, because Input shows the news of a frame only once that frame has begun. The
 * SDL_GL_GetProcAddress defined here stands before SDL's own for the whole test program.
 */
#include "engine/draw/Window.h"

#include "engine/base/Error.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/draw/CardPainter.h"
#include "tests/support/TestEngine.h"

#include <SDL2/SDL.h>
#include <dlfcn.h>
#include <gtest/gtest.h>

// The processor that plays a graphics card passes for one.
extern "C" void* SDL_GL_GetProcAddress(const char* name) {
    // Gives the same name whichever string is asked for, so a software renderer can't be told by
    // its name. The plus sign turns the lambda into a plain function pointer, which the cast below
    // needs.
    static const auto getString = +[](unsigned) { return "a card"; };
    if (name == std::string_view("glGetString")) return reinterpret_cast<void*>(getString);
    // RTLD_NEXT finds the function of this name in the libraries behind the program. An ordinary
    // lookup could find this one again and call itself without end.
    static const auto real =
        reinterpret_cast<void* (*)(const char*)>(dlsym(RTLD_NEXT, "SDL_GL_GetProcAddress"));
    return real(name);
}

namespace engine {

// SDL reads the hint when it starts its video part, so it has to be set before the window opens.
// It stays set afterwards.
static std::unique_ptr<Window> openOn(const char* driver) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, driver);
    return Window::open("", 64, 64);
}

// Also serves events that have nothing to do with fingers; for those only the type counts.
static void touch(Uint32 type, SDL_FingerID finger) {
    SDL_Event event{.type = type};
    event.tfinger.fingerId = finger;
    SDL_PushEvent(&event);
}

TEST(Window, aFingerThatWasLiftedWhileThePhoneWasAwayLeavesItsPlaceToTheNext) {
    TestEngine engine;
    auto window = openOn("dummy");
    touch(SDL_FINGERDOWN, 7);
    window->takeEvents();
    engine.frames(1);
    // Finger 7 gets no SDL_FINGERUP in this test, so its touch has to end by the way to the
    // background.
    SDL_Event away{.type = SDL_WINDOWEVENT};
    away.window.event = SDL_WINDOWEVENT_MINIMIZED;
    SDL_PushEvent(&away);
    EXPECT_EQ(window->takeEvents().isHidden, true);
    engine.pause();
    engine.resume(60);
    // If 7 still counted as the pointer, 8 would be a second finger and wentDown() would stay
    // false.
    touch(SDL_FINGERDOWN, 8);
    window->takeEvents();
    engine.frames(2);
    EXPECT_TRUE(Input::wentDown()) << "it is the pointer";
}

// A Russian keyboard sends its letter with Control and V, too.
TEST(Window, whoPastesTypesNothing) {
    TestEngine engine;
    auto window = openOn("dummy");
    // Sends a key and its letter together, then gathers what Input tells in two frames, so that
    // something handed on a frame late is seen too. Were both passed on, the result would be
    // "pasteм".
    auto seenAfter = [&](Uint32 type, int held) {
        SDL_Event key{.type = type}, text{.type = SDL_TEXTINPUT};
        key.key.keysym.scancode = SDL_SCANCODE_V;
        // This is the letter м, not v: the symbol follows the keyboard's layout, so the shortcut
        // has to be known by the scancode, the place of the key.
        key.key.keysym.sym = 0x43c;
        key.key.keysym.mod = Uint16(held);
        std::strcpy(text.text.text, "м");
        SDL_PushEvent(&key);
        SDL_PushEvent(&text);
        window->takeEvents();
        std::string seen;
        for (int i = 0; i < 2; ++i) {
            engine.frames(1);
            seen += (Input::keyWentDown(Key::Paste) ? "paste" : "") + Input::typed();
        }
        return seen;
    };
    EXPECT_EQ(seenAfter(SDL_KEYDOWN, KMOD_LCTRL), "paste");
    EXPECT_EQ(seenAfter(SDL_KEYUP, KMOD_LCTRL), "м") << "on a keyboard on the screen";
    // AltGr can arrive as left Control with right Alt, and people type letters with it, so Control
    // does not make a shortcut here.
    EXPECT_EQ(seenAfter(SDL_KEYDOWN, KMOD_LCTRL | KMOD_RALT), "м") << "with AltGr";
}

TEST(Window, passesOnThatThePhoneIsShortOfMemory) {
    TestEngine engine;
    auto window = openOn("dummy");
    int times = 0;
    Device::lowMemory.add([&] { ++times; });
    touch(SDL_APP_LOWMEMORY, 0);
    window->takeEvents();
    EXPECT_EQ(times, 1);
}

TEST(Window, drawsAllAgainWhenTheGraphicsCardWasLost) {
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "the graphics driver loses memory of its own";
#endif
    TestEngine engine;
    auto window = openOn("offscreen");
    // Another painter has no textures on a card that could be lost.
    if (!dynamic_cast<CardPainter*>(&window->painter()))
        GTEST_SKIP() << "there is no graphics card, not even a simulated one";
    Picture picture(8, 8);
    std::ranges::fill(picture.pixels(), Pixel{200, 100, 50, 255});
    // Spreads the picture over the whole window and gives the red of the first pixel: 200 as long
    // as the card holds the picture.
    auto shown = [&] {
        window->takeEvents();
        Painter& painter = window->painter();
        painter.begin({});
        painter.draw(picture, {0, 0, 8, 8}, {{0, 0}, {64, 0}, {0, 64}}, whiteInk);
        Pixel pixel = painter.capture().pixels()[0];
        painter.end();
        return pixel.r;
    };
    EXPECT_EQ(shown(), 200);
    using DeleteTextures = void (*)(int, const unsigned*);
    // The names 1 to 64 are deleted behind the painter's back. OpenGL ignores names that are not
    // in use, so the test needn't know which ones the painter has.
    std::array<unsigned, 64> textures;
    std::iota(textures.begin(), textures.end(), 1u);
    reinterpret_cast<DeleteTextures>(SDL_GL_GetProcAddress("glDeleteTextures"))(64, textures.data());
    EXPECT_EQ(shown(), 0) << "this is what it looks like";
    // The event alone has to make the painter send the picture to the card again; the Picture
    // itself is unchanged.
    touch(SDL_RENDER_DEVICE_RESET, 0);
    EXPECT_EQ(shown(), 200);
}

TEST(Window, whoCantHaveOneIsToldSo) {
    EXPECT_THROW(openOn("none that there is"), Error);
    Options options = Options::test();
    options.display = Display::Window;
    EXPECT_THROW(TestEngine{options}, Error) << "no engine plays on unseen";
    // The engine that failed to start must not stand in the way of the next one.
    TestEngine next;
    next.frames(1);
}

}
