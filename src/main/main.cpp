/*
 * Runs the program with the workshop's arguments, or plain ones without a workshop; a false play()
 * or an exception makes the exit code 1.
 */
#include "engine/base/Error.h"
#include "main/Workshop.h"

using namespace game;

int main(int count, char** words) {
    try {
        auto workshop = Workshop::find();
        auto arguments = workshop ? workshop->arguments() : std::make_unique<Arguments>();
        arguments->parse({words + 1, words + count});
        return arguments->play() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
