/*
 * Joins one conversation's screen to its own recorder and the player that all conversations share:
 * spoken holds go to the outbox, taps on voices to `upDateVoice`.
 */
#include "ChatVoices.h"

#include "AVPlay.h"
#include "ChatVoiceRecorderVC.h"
#include "StoredVoice.h"

#include <QCoreApplication>
#include <chat/bubbles/table/ConversationTable.h>
#include <chat/input/NobSWEmoticonsKeyboard.h>
#include <chat/store/ChatNames.h>

ChatVoices::ChatVoices(const Outbox::Partner &partner, ConversationTable &table, NobSWEmoticonsKeyboard &bar)
    : m_partner(partner), m_table(table), m_recorderVC(new ChatVoiceRecorderVC(QCoreApplication::instance()))
{
    m_recorderVC->serve(bar.recordBar());
    // The recorder is the context and `partner` a copy, so a hold that ended before this object
    // was deleted is still sent.
    connect(m_recorderVC, &ChatVoiceRecorderVC::recordFinish, m_recorderVC,
            [partner](const RecordedVoice &voice) {
                if (voice.outcome == RecordedVoice::Outcome::Spoken) outbox().sendAudio(partner, voice.amr);
            });
    connect(AVPlay::sharedInstance(), &AVPlay::playingChanged, &table, &ConversationTable::setPlayingVoice);
    table.observe(Notifications::voiceTapped, this, [this](const Notification &tap) {
        upDateVoice(tap.userInfo.value(u"voiceData"_s).toString());
    });
}

ChatVoices::~ChatVoices()
{
    if (m_recorderVC) m_recorderVC->retire();
}

void ChatVoices::upDateVoice(const QString &messageId)
{
    // The row counts as heard at once, even when no stored text is found.
    m_table.change(messageId, [](MessageModel &row) { row.weidu = MessageMarks::heard; });
    const StoredVoice voice(*m_partner, messageId);
    const QString text = voice.text();
    if (text.isEmpty()) return;
    voice.markHeard();
    // A copy of `voice` is captured, as a fetch may end after this object has gone.
    AVPlay::sharedInstance()->playStored(messageId, text,
                                         [voice](const QString &sound) { voice.setText(sound); });
}

void ChatVoices::stop()
{
    NotificationCenter::instance().forget(this);
    AVPlay::sharedInstance()->stopPlay();
    if (m_recorderVC) m_recorderVC->cancellAudio();
}
