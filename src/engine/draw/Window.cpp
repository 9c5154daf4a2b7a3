#include "engine/draw/Window.h"

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/draw/CardPainter.h"
#include "engine/draw/SoftPainter.h"

#include <SDL2/SDL.h>

namespace engine {

namespace {

using Kind = InputEvent::Kind;

constexpr std::pair<SDL_Keycode, Key> keys[] = {
    {SDLK_ESCAPE, Key::Back},
    {SDLK_AC_BACK, Key::Back},
    {SDLK_RETURN, Key::Return},
    {SDLK_KP_ENTER, Key::Return},
    {SDLK_SPACE, Key::Space},
    {SDLK_TAB, Key::Tab},
    {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_DELETE, Key::Delete},
    {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},
    {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},
    {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End},
    {SDLK_PAGEUP, Key::PageUp},
    {SDLK_PAGEDOWN, Key::PageDown},
    {SDLK_LSHIFT, Key::Shift},
    {SDLK_RSHIFT, Key::Shift},
    {SDLK_F1, Key::F1},
    {SDLK_F2, Key::F2},
    {SDLK_F3, Key::F3},
    {SDLK_F4, Key::F4},
    {SDLK_F5, Key::F5},
};

// With Control, or on a Mac with Command.
constexpr std::pair<char, Key> chords[] = {{'c', Key::Copy},      {'x', Key::Cut},  {'v', Key::Paste},
                                           {'a', Key::SelectAll}, {'z', Key::Undo}, {'y', Key::Redo},
                                           {'s', Key::Save}};

Key chordOf(const SDL_Keysym& sym) {
    if (!(sym.mod & (KMOD_CTRL | KMOD_GUI)) || sym.mod & KMOD_ALT) return Key::None;
    int letter = sym.sym;
    // A keyboard of other letters has these where they lie on a Latin one.
    if (letter > 127 && sym.scancode >= SDL_SCANCODE_A && sym.scancode <= SDL_SCANCODE_Z)
        letter = 'a' + int(sym.scancode) - SDL_SCANCODE_A;
    for (auto [known, key] : chords)
        if (known == letter) return key == Key::Undo && sym.mod & KMOD_SHIFT ? Key::Redo : key;
    return Key::None;
}

// Where the processor plays the card, our own painter is ten times faster.
bool hasCard(SDL_Renderer* renderer) {
    SDL_RendererInfo info;
    if (!renderer || SDL_GetRendererInfo(renderer, &info) != 0) return false;
    constexpr unsigned cardName = 0x1f01; // GL_RENDERER
    using GetString = const char* (*)(unsigned);
    auto getString = std::string_view(info.name).starts_with("opengl")
                         ? reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"))
                         : nullptr;
    const char* name = getString ? getString(cardName) : nullptr;
    auto isCalled = [&](std::string_view part) {
        return name && std::string_view(name).find(part) != std::string::npos;
    };
    return !isCalled("llvmpipe") && !isCalled("softpipe") && !isCalled("SwiftShader");
}

// Draws into memory and copies each frame to the window.
class CopyingPainter : public SoftPainter {
public:
    explicit CopyingPainter(SDL_Window* window) : SoftPainter(1, 1), window_(window) {}

    void begin(const Colour& background) override {
        int width = 0, height = 0;
        SDL_GetWindowSizeInPixels(window_, &width, &height);
        if (width != this->width() || height != this->height()) resize(width, height);
        SoftPainter::begin(background);
    }
    void end() override {
        SoftPainter::end();
        SDL_Surface* surface = SDL_GetWindowSurface(window_);
        if (!surface) return;
        for (int y = 0; y < std::min(surface->h, height()); y++)
            SDL_ConvertPixels(std::min(surface->w, width()), 1, SDL_PIXELFORMAT_RGBA32,
                              screen().row(height() - 1 - y), width() * 4, surface->format->format,
                              static_cast<char*>(surface->pixels) + ptrdiff_t(y) * surface->pitch,
                              surface->pitch);
        SDL_UpdateWindowSurface(window_);
    }

private:
    SDL_Window* window_;
};

class DesktopWindow : public Window {
public:
    explicit DesktopWindow(SDL_Window* window) : window_(window, SDL_DestroyWindow) { makePainter(); }
    ~DesktopWindow() override {
        painter_.reset();
        renderer_.reset();
        window_.reset();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    Painter& painter() override { return *painter_; }

    int screenRate() const override {
        SDL_RendererInfo info;
        if (!renderer_ || SDL_GetRendererInfo(renderer_.get(), &info) != 0) return 0;
        if (!(info.flags & SDL_RENDERER_PRESENTVSYNC)) return 0;
        SDL_DisplayMode mode{};
        SDL_GetCurrentDisplayMode(std::max(SDL_GetWindowDisplayIndex(window_.get()), 0), &mode);
        return mode.refresh_rate > 0 ? mode.refresh_rate : 60;
    }

    News takeEvents() override {
        int width = 0, height = 0, pixelWidth = 0, pixelHeight = 0;
        SDL_GetWindowSize(window_.get(), &width, &height);
        SDL_GetWindowSizeInPixels(window_.get(), &pixelWidth, &pixelHeight);
        size_ = {float(pixelWidth), float(pixelHeight)};
        pixels_ = width > 0 ? size_.x / float(width) : 1;
        float dpi = 96;
        SDL_GetDisplayDPI(std::max(SDL_GetWindowDisplayIndex(window_.get()), 0), &dpi, nullptr, nullptr);
        Screen::resize(size_, {{}, size_}, dpi);
        SDL_ShowCursor(Input::isPointerShown() ? SDL_ENABLE : SDL_DISABLE);
        if (Screen::isKeptAwake())
            SDL_DisableScreenSaver();
        else
            SDL_EnableScreenSaver();

        News news;
        for (SDL_Event event; SDL_PollEvent(&event);) take(event, news);
        return news;
    }

private:
    // Anew when the system has lost the graphics card, and all that it knew, as phones do while the game is put away.
    void makePainter() {
        painter_.reset();
        renderer_.reset(); // a window has one at a time
        renderer_ = {
            SDL_CreateRenderer(window_.get(), -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC),
            [](SDL_Renderer* renderer) {
                if (renderer) SDL_DestroyRenderer(renderer);
            }};
        if (hasCard(renderer_.get())) painter_ = CardPainter::make(renderer_);
        if (painter_) return;
        renderer_.reset();
        painter_ = std::make_unique<CopyingPainter>(window_.get());
        Log::info("there is no graphics card; the processor draws");
    }

    Vec2 point(int x, int y) const { return {float(x) * pixels_, size_.y - float(y) * pixels_}; }

    void take(const SDL_Event& event, News& news) {
        switch (event.type) {
        case SDL_QUIT:
            news.isClosed = true;
            break;
        case SDL_WINDOWEVENT:
            take(event.window, news);
            break;
        case SDL_RENDER_DEVICE_RESET:
            makePainter();
            break;
        case SDL_APP_LOWMEMORY:
            Device::lowMemory.raise();
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
            if (event.button.which == SDL_TOUCH_MOUSEID) break; // comes as a finger, too
            if (event.button.button == SDL_BUTTON_LEFT)
                Input::add({.kind = isDown ? Kind::Press : Kind::Release,
                            .point = point(event.button.x, event.button.y),
                            .isMouse = true});
            else // the second button is the right one, as the third is for SDL
                Input::setButton(event.button.button == SDL_BUTTON_RIGHT ? "mouse 1" : "mouse 2", isDown);
            break;
        }
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID)
                Input::add(
                    {.kind = Kind::Move, .point = point(event.motion.x, event.motion.y), .isMouse = true});
            break;
        case SDL_MOUSEWHEEL:
            Input::add({.kind = Kind::Wheel,
                        .point = {event.wheel.preciseX, event.wheel.preciseY},
                        .isMouse = true});
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            take(event.tfinger);
            break;
        case SDL_KEYDOWN:
            if (Key chord = chordOf(event.key.keysym); chord != Key::None) {
                Input::simulate().key(chord); // let go at once: Control may come up before the letter
                isText_ = false;
                break;
            }
            [[fallthrough]];
        case SDL_KEYUP:
            isText_ = true;
            for (auto [code, key] : keys)
                if (code == event.key.keysym.sym && !event.key.repeat)
                    Input::add({.kind = event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp, .key = key});
            break;
        case SDL_TEXTINPUT:
            if (isText_) Input::add({.kind = Kind::Text, .text = event.text.text});
            break;
        }
    }

    void take(const SDL_WindowEvent& event, News& news) {
        switch (event.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
            news.isHidden = true;
            fingers_.fill(-1); // nobody may tell when they are lifted
            break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN:
            news.isHidden = false;
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            news.hasFocus = true;
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            news.hasFocus = false;
            break;
        }
    }

    // Fingers get small numbers, the first one free.
    void take(const SDL_TouchFingerEvent& event) {
        auto found = std::ranges::find(fingers_, event.fingerId);
        if (found == fingers_.end() && event.type != SDL_FINGERDOWN) return;
        if (found == fingers_.end()) found = std::ranges::find(fingers_, SDL_FingerID(-1));
        if (found == fingers_.end()) return;
        *found = event.type == SDL_FINGERUP ? -1 : event.fingerId;
        Input::add({.kind = event.type == SDL_FINGERDOWN ? Kind::Press
                            : event.type == SDL_FINGERUP ? Kind::Release
                                                         : Kind::Move,
                    .finger = int(found - fingers_.begin()),
                    .point = Vec2(event.x, 1 - event.y) * size_});
    }

    std::unique_ptr<SDL_Window, decltype(&SDL_DestroyWindow)> window_;
    std::shared_ptr<SDL_Renderer> renderer_;
    std::unique_ptr<Painter> painter_;
    Vec2 size_;
    float pixels_ = 1;   // for each unit in which the desktop counts
    bool isText_ = true; // not the letter of a chord, which some keyboards send, too
    std::array<SDL_FingerID, 10> fingers_ = [] {
        std::array<SDL_FingerID, 10> none;
        none.fill(-1);
        return none;
    }();
};

// Left to itself, SDL falls back to windows that nobody sees.
bool startVideo() {
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "x11,wayland", SDL_HINT_DEFAULT);
    return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
}

}

bool Window::isPossible() {
    // Asked first, since the outside libraries print what they miss.
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) return false;
    // Goes on until the program ends: a display that only we have begins anew when we leave, and lets nobody in meanwhile.
    return startVideo();
}

void Window::showMessage(const std::string& title, const std::string& text) {
    if (isPossible()) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

std::unique_ptr<Window> Window::open(const std::string& title, int width, int height) {
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"); // our own painter copies straight to the desktop
    SDL_Window* window = nullptr;
    if (startVideo()) {
        window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                                  height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (!window) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    if (!window) throw Error(std::string("There is no window: ") + SDL_GetError());
    return std::make_unique<DesktopWindow>(window);
}

}
