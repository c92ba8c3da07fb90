#pragma once

#include "FeedbackConversation.h"
#include "ZVFBNetEngine.h"
#include "ZVMessageInputView.h"

#include <core/lists/RefreshList.h>
#include <core/widgets/bar/CustomNav.h>
#include <core/writing/KeptText.h>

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
    void endWanted();
    // For the view: answers are about to come in, and a reader at the end stays at the end.
    void answersComing();

protected:
    void viewWillDisappear() override { keepText(); }

private:
    void keepText();
    // Fetches older feedbacks.
    void reloadTableViewDataSource();
    void receiveFeedBackMessage(const Notification &posted);
    void reloadAfterNotice(const QString &id, const QString &subDate);
    void didSendTextAction(const QString &text);
    // Gives the words for the user.
    QString sendAnswered(const QString &text, const QJsonObject &reply);

    FeedbackParameters m_paramDic;
    CustomNav *m_nav;
    FeedbackConversation m_chatArr;
    RefreshList m_refresh;
    ZVMessageInputView m_input;
    KeptText m_kept; // what stands in the bar, and comes from an earlier visit or stays for a later one
    QPointer<Hud> m_noticeSign;
};
