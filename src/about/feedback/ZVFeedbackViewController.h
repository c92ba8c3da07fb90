#pragma once

#include "FeedbackConversation.h"
#include "ZVFBNetEngine.h"
#include "ZVMessageInputView.h"

#include <core/lists/RefreshList.h>
#include <core/widgets/bar/CustomNav.h>
#include <core/writing/KeptText.h>
#include <memory>

class Hud;
struct Notification;

// The written conversation with the app's operators. It lies over its host, loads anew when a push tells of
// an answer, and closes when its user leaves. What was not sent stands in the bar again the next time.
class ZVFeedbackViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(RefreshList *refresh READ refresh CONSTANT)
    Q_PROPERTY(ZVMessageInputView *messageInputView READ messageInputView CONSTANT)
public:
    ZVFeedbackViewController(const FeedbackParameters &paramDic, const QColor &color);

    const QString &userID() const { return m_paramDic.userID; }
    CustomNav *nav() const { return m_nav; }
    RecordList<ZVFBMessageFrame> *rows() { return m_chatArr.rows(); }
    RefreshList *refresh() { return &m_refresh; }
    ZVMessageInputView *messageInputView() { return &m_input; }

    // Loads the newest feedbacks.
    void initZVFeedback();
    void back();
    Q_INVOKABLE void hiddenKeyBoard();

Q_SIGNALS:
    // For the view: the last bubble is to come into sight.
    void endWanted(bool glides);
    // For the view: newer ones are about to come in, and a reader at the end stays at the end.
    void newestComing();

protected:
    void viewWillDisappear() override { keepText(); }

private:
    using Kept = std::shared_ptr<KeptText>;

    void keepText();
    // Brings back what was not sent on an earlier visit.
    void takeText();
    // The same for a text whose failure is heard of only now, unless something new is being written.
    void takeBack(KeptText &unsent);
    // Fetches older feedbacks.
    void reloadTableViewDataSource();
    void receiveFeedBackMessage(const Notification &posted);
    void reloadAfterNotice(const QString &id, const QString &subDate);
    void didSendTextAction(const QString &text);
    // For a text that was sent here, or before its writer came back.
    void sendAnswered(const QString &text, const QJsonObject &reply, const Kept &kept);
    void sendEnded(const QString &lastWords);

    FeedbackParameters m_paramDic;
    CustomNav *m_nav;
    FeedbackConversation m_chatArr;
    RefreshList m_refresh;
    ZVMessageInputView m_input;
    // What stands in the bar, and comes from an earlier visit or stays for a later one. A text on its way is
    // held until the answer comes, also when its writer has left.
    Kept m_kept = std::make_shared<KeptText>();
    QPointer<Hud> m_noticeSign, m_sendSign;
};
