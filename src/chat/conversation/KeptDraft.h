#pragma once

#include <core/writing/KeptText.h>

class NobHPGrowingTextView;

// What stands in a conversation's bar, and comes from an earlier visit or stays for a later one: the words,
// and whom they mention.
class KeptDraft
{
public:
    // Under the partner's `keptTextKey()`.
    void putInto(NobHPGrowingTextView &field, const QString &key);
    void keep(const NobHPGrowingTextView &field, const QString &key);
    void drop();
    void release();

private:
    KeptText m_words, m_mentions;
};
