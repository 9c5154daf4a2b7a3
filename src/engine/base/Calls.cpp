#include "engine/base/Calls.h"

#include <backtrace.h>
#include <cxxabi.h>

namespace engine {

namespace {

void ignore(void*, const char*, int) {}

// Reads the debug information of the program on first use; the library allows all threads to share it.
backtrace_state* symbols() {
    static backtrace_state* state = backtrace_create_state(nullptr, 1, ignore, nullptr);
    return state;
}

std::string demangled(const char* name) {
    int status = 0;
    std::unique_ptr<char, decltype(&std::free)> text(abi::__cxa_demangle(name, nullptr, nullptr, &status),
                                                     &std::free);
    return status == 0 ? text.get() : name;
}

// Our own files from the project's folder on, nothing for all others.
std::string_view own(std::string_view file) {
    for (std::string_view top : {"/src/", "/tests/", "/packer/"}) {
        if (auto at = file.rfind(top); at != file.npos) return file.substr(at + 1);
    }
    return {};
}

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

void addName(void* data, uintptr_t, const char* function, uintptr_t, uintptr_t) {
    if (function) static_cast<std::string*>(data)->append(demangled(function)) += '\n';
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
        return count == place.size() ? 1 : 0;
    };
    backtrace_simple(symbols(), skip + 1, add, ignore, &search);
    return search.count;
}

std::string Calls::toText(std::span<const uintptr_t> calls) {
    std::string text;
    for (uintptr_t call : calls) backtrace_pcinfo(symbols(), call, addOwnCall, ignore, &text);
    if (text.empty()) { // a build without debug information
        for (uintptr_t call : calls) backtrace_syminfo(symbols(), call, addName, ignore, &text);
    }
    return text;
}

}
