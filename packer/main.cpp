// packer <content folder> <target folder>
#include "packer/Packer.h"

#include "engine/base/Stopwatch.h"

// Ends with 2 after a wrong call, with 1 when run() fails or something throws, else with 0.
// Messages go to the error output, and only the summary to the standard one.
int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: packer content build/content\n");
        return 2;
    }
    try {
        engine::Stopwatch watch;
        packer::Packer packer(arguments[1], arguments[2]);
        bool done = packer.run();
        for (auto& line : packer.problems.warnings()) std::fprintf(stderr, "%s (warning)\n", line.c_str());
        for (auto& line : packer.problems.errors()) std::fprintf(stderr, "%s\n", line.c_str());
        if (!done) std::fprintf(stderr, "%zu errors in the content\n", packer.problems.errors().size());
        // A run that succeeds without packing a file prints no summary.
        if (done && !packer.packed.empty())
            std::printf("packed %zu files in %.1f s\n", packer.packed.size(), watch.seconds());
        return done ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
