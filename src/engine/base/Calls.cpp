/*
 * Turns the addresses of calls into text in two stages. toText() writes each as a module's name
 * and an offset, which still holds when the module lies elsewhere in a later run. names() looks
 * the module up again, adds the offset to its present base and asks the debug information for
 * function, file and line. find() and names() share one library state, made on first use.
 */
#include "engine/base/Calls.h"

#include "engine/base/Text.h"

#include <backtrace.h>
#include <cxxabi.h>
#include <filesystem>
#include <link.h>

namespace engine {

namespace {

void ignore(void*, const char*, int) {}

// Reads the debug information of the program on first use; the library allows all threads to share it.
backtrace_state* symbols() {
    // Making the state allocates memory, so the first use must not come from within a signal.
    static backtrace_state* state = backtrace_create_state(nullptr, 1, ignore, nullptr);
    return state;
}

std::string demangled(const char* name) {
    int status = 0;
    std::unique_ptr<char, decltype(&std::free)> text(abi::__cxa_demangle(name, nullptr, nullptr, &status),
                                                     &std::free);
    // The name stays as it is when it can't be demangled, as with a C function.
    return status == 0 ? text.get() : name;
}

// Our own files from the project's folder on, nothing for all others.
std::string_view own(std::string_view file) {
    for (std::string_view top : {"/src/", "/tests/", "/packer/"}) {
        // The last match counts, and its leading slash is dropped:
        // "/home/src/game/src/level/Board.cpp" gives "src/level/Board.cpp".
        if (auto at = file.rfind(top); at != file.npos) return file.substr(at + 1);
    }
    return {};
}

// Called once for each function inlined at an address, so one address may add several lines.
// Returning 0 asks for the next.
int addOwnCall(void* data, uintptr_t, const char* file, int line, const char* function) {
    if (!file || !function || own(file).empty()) return 0;
    std::string& text = *static_cast<std::string*>(data);
    text.append(demangled(function))
        .append(" (")
        .append(own(file))
        .append(":")
        .append(std::to_string(line)) += ")\n";
    return 0;
}

// The program or a library, as it lies in memory.
struct Module {
    std::string name;
    uintptr_t from, to;
};

std::vector<Module> modules() {
    std::vector<Module> found;
    auto add = [](dl_phdr_info* info, size_t, void* data) {
        std::filesystem::path file = info->dlpi_name;
        std::error_code none;
        // The loader lists the program itself without a name.
        if (file.empty()) file = std::filesystem::read_symlink("/proc/self/exe", none);
        Module module{file.filename().string(), info->dlpi_addr, info->dlpi_addr};
        for (auto& part : std::span(info->dlpi_phdr, info->dlpi_phnum))
            if (part.p_type == PT_LOAD)
                module.to = std::max(module.to, info->dlpi_addr + part.p_vaddr + part.p_memsz);
        static_cast<std::vector<Module>*>(data)->push_back(std::move(module));
        return 0;
    };
    dl_iterate_phdr(add, &found);
    return found;
}

// The address that a place stands for, such as "game+1a2b3c"; 0 for any other text.
uintptr_t addressOf(std::string_view place, const std::vector<Module>& modules) {
    // The last plus, because a module's name may hold some itself: "libstdc++.so.6+1a2b".
    size_t plus = place.rfind('+');
    auto module = std::ranges::find(modules, place.substr(0, plus), &Module::name);
    if (plus == place.npos || module == modules.end()) return 0;
    uintptr_t offset = 0;
    auto [end, error] = std::from_chars(place.data() + plus + 1, place.data() + place.size(), offset, 16);
    // The rest has to be a hexadecimal number to its end, so "game+12 or so" gives 0.
    return end == place.data() + place.size() && error == std::errc() ? module->from + offset : 0;
}

}

size_t Calls::find(std::span<uintptr_t> place, int skip) {
    struct Search {
        std::span<uintptr_t> place;
        size_t count = 0;
    } search{place};
    auto add = [](void* data, uintptr_t pc) {
        auto& [place, count] = *static_cast<Search*>(data);
        place[count++] = pc;
        // Anything but 0 ends the walk, here before it writes past the end of the place.
        return count == place.size() ? 1 : 0;
    };
    // One more is skipped for find() itself, which therefore must not be inlined.
    backtrace_simple(symbols(), skip + 1, add, ignore, &search);
    return search.count;
}

std::string Calls::toText(std::span<const uintptr_t> calls) {
    std::string text;
    auto present = modules();
    for (uintptr_t call : calls) {
        auto module = std::ranges::find_if(present, [&](auto& m) { return m.from <= call && call < m.to; });
        if (module != present.end())
            text += module->name + "+" + Text::toText(call - module->from, "x1") + "\n";
    }
    return text;
}

std::string Calls::names(const std::string& text) {
    std::string named;
    bool isKnown = false;
    auto present = modules();
    for (const std::string& line : Text::split(text, "\n")) {
        size_t start = line.rfind(' ') + 1; // a message may stand before the first call
        uintptr_t call = addressOf(std::string_view(line).substr(start), present);
        std::string before = call ? line.substr(0, start) : line, name;
        if (call) backtrace_pcinfo(symbols(), call, addOwnCall, ignore, &name);
        isKnown |= !name.empty();
        // A foreign call on a line of its own vanishes; one behind a message leaves the message
        // and its line break.
        if (name.empty() && !before.empty()) name = "\n";
        named += before + name;
    }
    // Without a single name the text comes back whole, so that its places aren't lost.
    return isKnown ? named : text;
}

}
