/*
 * Turns a reward text into modifications of the player's resources. The text is cut at commas,
 * each piece at "=", and the value at ":"; the user data of the named resource then builds the
 * modification. One bad piece throws, and nothing of the text is returned.
 */
#include "models/config/SimpleModificationsStringParser.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/resources/ResourceUserData.h"

namespace game {

namespace {

int numberOf(std::string_view text, std::string_view value) {
    auto number = Text::parse<int>(Text::trim(text));
    if (!number) throw Error("Invalid value string: " + std::string(value));
    return *number;
}

}

UDModifications SimpleModificationsStringParser::parseString(std::string_view text) {
    UDModifications all;
    for (const std::string& piece : Text::split(text, ",")) {
        // Lets a trailing or doubled comma pass.
        if (piece.empty()) continue;
        auto parts = Text::split(piece, "=");
        // Empty parts are dropped before counting, so "gold=" has one part and throws, while
        // "gold==5" still reads as 5.
        std::erase(parts, "");
        if (parts.size() != 2) throw Error("This is not a valid modification string: " + piece);
        auto modifications = createResourceModification(std::string(Text::trim(parts[0])), parts[1]);
        all.insert(all.end(), modifications.begin(), modifications.end());
    }
    return all;
}

UDModifications SimpleModificationsStringParser::createResourceModification(const std::string& resourceName,
                                                                            std::string_view value) {
    auto resource = D::i<AbstractGEManager>()->getModelManager()->getModel<ResourceModel>(resourceName);
    if (!resource) throw Error("Failed to get resource: " + resourceName);
    auto userData = resource->resourceUserData();
    auto parts = Text::split(value, ":");
    if (parts.size() == 1) return userData->createModificationByValue(numberOf(parts[0], value));
    if (parts.size() != 2) throw Error("Invalid value string: " + std::string(value));
    // Only one prefix is known. Though its name says "until", the number after it is a duration:
    // 3600 lasts an hour from now on.
    if (Text::trim(parts[0]) != ResourceUserData::infiniteUntilFieldName)
        throw Error("Unknown prefix: " + parts[0]);
    return userData->createModificationInfiniteFor(numberOf(parts[1], value));
}

}
