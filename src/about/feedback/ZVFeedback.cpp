/*
 * Keeps at most one conversation screen in reach, opens it after checking the parameters, and
 * finds it again for an answer that arrives late.
 */
#include "ZVFeedback.h"

#include "ZVFeedbackViewController.h"

#include <kit/dialogs/Alert.h>

ZVFeedback *ZVFeedback::sharedZVFeedback()
{
    static ZVFeedback feedback;
    return &feedback;
}

void ZVFeedback::showZVFeedbackViewOnParentView(ViewController *parentView,
                                                const FeedbackParameters &parameters)
{
    if (!parentView || parameters.appID.isEmpty() || parameters.userID.isEmpty() ||
        parameters.authContent.isEmpty()) {
        Alert::show(u"温馨提示"_s, u"参数不正确，无法显示意见反馈界面"_s, {u"知道了"_s});
        return;
    }
    // The earlier screen leaves first, because m_fbCtrl is about to point to the new one.
    if (m_fbCtrl) m_fbCtrl->leaveCarrier();
    m_fbCtrl = new ZVFeedbackViewController(parameters, ZVFB_CUSTOMCOLOR);
    parentView->addChild(m_fbCtrl, ScreenList::Slide::FromRight);
    m_fbCtrl->initZVFeedback();
}

ZVFeedbackViewController *ZVFeedback::conversationOf(const QString &userID) const
{
    // A closed screen may still exist while it slides away, so having a parent decides.
    const bool isOpen = m_fbCtrl && m_fbCtrl->parentController();
    return isOpen && m_fbCtrl->userID() == userID ? m_fbCtrl : nullptr;
}
