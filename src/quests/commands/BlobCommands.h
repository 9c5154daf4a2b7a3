// Commands that show words or signs over the island.
#pragma once

#include "dialogue/barks/TextBlobs.h"
#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class BlobCommand : public ExtendedSequencerCommand {
public:
    static constexpr float usualTime = 2.5f; // seconds

    void onDestroy() override;
    static void describe(Describe<BlobCommand>&);

protected:
    // A copy of that blueprint; absent, after stop(), when there can't be one.
    template<class T> Ref<T> makeBlob(const char* blueprintName);
    void hideAfter(const Ref<TextBlob>& blob, float seconds);
    void makeFastForward() override { hide(); }
    void forceComplete() override { hide(); }

private:
    Steplet wait(float seconds);
    void hide();

    Ref<TextBlob> blob_;
    bool isHiding_ = false;
};

// "ShowSimpleTextBlob(years_later,2.5)": the text of that key
class SequencerCommandShowSimpleTextBlob : public BlobCommand {
public:
    static void describe(Describe<SequencerCommandShowSimpleTextBlob>&);

protected:
    void play(const Value&) override;
};

// "ShowNewDayBlob(2.5,3)": the name of the third day, or of the one that the conversation belongs to
class SequencerCommandShowNewDayBlob : public BlobCommand {
public:
    static void describe(Describe<SequencerCommandShowNewDayBlob>&);

protected:
    void play(const Value&) override;

private:
    int dayOfConversation() const;
};

// "ShowIntentionBlob(panda,soup)": what somebody wants. With "true" the sign is a template of that name.
class SequencerCommandShowIntentionBlob : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandShowIntentionBlob>&);

protected:
    void play(const Value&) override;
};
class SequencerCommandHideIntentionBlob : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandHideIntentionBlob>&);

protected:
    void play(const Value&) override;
};

}
