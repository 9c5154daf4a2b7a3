/*
 * Turns a described struct into named values and back, guided by the fields of its Type. of() and
 * read() share numbered() for the keys of list elements, so both follow the same scheme.
 */
#include "core/eventbus/GameEventsArgs.h"

#include "engine/base/Type.h"

namespace game {

GameEventsArgs::GameEventsArgs(const IGameEventObserver* imSender, Args args)
    : sender_(imSender), args_(std::move(args)) {}
// Sender and values are copied but the sent mark isn't: the copy starts as not yet sent.
GameEventsArgs::GameEventsArgs(const GameEventsArgs& original)
    : GameEventsArgs(original.sender_, original.args_) {}

namespace {

std::string numbered(const std::string& name, size_t index) {
    return index ? name + std::to_string(index) : name;
}

}

std::shared_ptr<GameEventsArgs> GameEventsArgs::of(const Type& type, const void* event) {
    auto args = std::make_shared<GameEventsArgs>();
    for (const Field* field : type.fields()) {
        auto& kind = field->type();
        if (kind.kind == FieldKind::List) {
            void* list = field->place(const_cast<void*>(event));
            for (size_t i = 0; i < kind.count(list); i++)
                args->setArg(numbered(field->name(), i), kind.element->get(kind.at(list, i)));
        } else if (Value value = field->getAt(event)) {
            args->setArg(field->name(), std::move(value));
        }
    }
    return args;
}

void GameEventsArgs::read(const std::string& eventId, const Type& type, void* event) const {
    for (const Field* field : type.fields()) {
        auto& kind = field->type();
        if (kind.kind == FieldKind::List) {
            void* list = field->place(event);
            // The first missing or empty key ends the list: with "reason" and "reason2" but no
            // "reason1", it gets one element.
            for (size_t i = 0; auto& value = getArg(numbered(field->name(), i)); i++) {
                kind.resize(list, i + 1);
                kind.element->set(kind.at(list, i), value);
            }
            continue;
        }
        const Value& value = getArg(field->name());
        try {
            // A missing argument arrives as an empty value, and the field decides: one from
            // optionalField() takes it, another may throw BadValue, which becomes the error below.
            // A bad value that is present is passed on as it is.
            field->setAt(event, value);
        } catch (const BadValue&) {
            if (value) throw;
            throw Error(eventId + " doesnt have arg: " + field->name());
        }
    }
}

const Value& GameEventsArgs::getArg(const std::string& key) const {
    static const Value nothing;
    auto found = args_.find(key);
    return found == args_.end() ? nothing : found->second;
}

}
