/*
 * Gathers what a row of the list needs from a quest, its database record and its parts into one
 * plain value. of() fills it from the quest itself, then replaces name, state, price and wait
 * target by those of the part in progress, if there is one. comesBefore() sorts such values, and
 * loadPicture() fetches the image only when asked.
 */
#include "quests/questlog/CustomQuestInfo.h"

#include "core/i18n/Localization.h"
#include "dialogue/database/Quest.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Sprite.h"

namespace game {

CustomQuestInfo CustomQuestInfo::of(const QuestModel& quest) {
    // The quest must have a database record; it is used unchecked, unlike those of the parts.
    auto& record = *quest.databaseRecord;
    CustomQuestInfo info{.name = quest.name(),
                         .title = parlivo::Field::lookupLocalizedValue(record.fields, "Title"),
                         .about = parlivo::Field::lookupLocalizedValue(record.fields, "Description"),
                         .picture = parlivo::Field::lookupValue(record.fields, "Picture"),
                         .questState = QuestLog::getQuestState(quest.name()),
                         .sortingNum = quest.sortingNum,
                         .requiredStars = quest.requiredStars(),
                         .waitTarget = record.waitTarget,
                         .questScene = record.questScene,
                         .subQuestsProgress = {}};
    size_t completed = 0;
    const QuestModel* current = nullptr;
    for (auto& one : quest.subQuests) {
        auto part = one.lock();
        if (!part || !part->databaseRecord) continue;
        // A part counts as done as soon as it lets the next quest start. The first other one that
        // has been assigned becomes the current part; one still unassigned is passed over.
        if (part->canStartNextQuest())
            ++completed;
        else if (!current && QuestLog::getQuestState(part->name()) != QuestState::Unassigned)
            current = part.get();
    }
    // With 1 of 4 parts done this gives 0.25. A quest without parts keeps the value unset, which
    // also avoids dividing by zero.
    if (!quest.subQuests.empty()) info.subQuestsProgress = float(completed) / float(quest.subQuests.size());
    if (!current) return info;
    info.name = current->name();
    info.questState = QuestLog::getQuestState(current->name());
    info.requiredStars = current->requiredStars();
    info.waitTarget = current->databaseRecord->waitTarget;
    return info;
}

Ref<Sprite> CustomQuestInfo::loadPicture() const {
    // Only Russian tries the "_ru" picture, and where that doesn't exist the common one serves.
    auto russian = Localization::language() == "Russian" ? Assets::load<Sprite>(picture + "_ru") : nullptr;
    return russian ? russian : Assets::load<Sprite>(picture);
}

bool CustomQuestInfo::comesBefore(const CustomQuestInfo& other) const {
    // Later states of the enumeration come first, then smaller sorting numbers. Two equal entries
    // don't precede each other, as std::sort demands.
    return questState != other.questState ? int(questState) > int(other.questState)
                                          : sortingNum < other.sortingNum;
}

}
