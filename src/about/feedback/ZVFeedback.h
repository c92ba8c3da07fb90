#pragma once

#include "ZVFBNetEngine.h"

#include <QColor>
#include <QPointer>

class ViewController;
class ZVFeedbackViewController;

// The way to the conversation in which a user writes to the app's operators and reads their answers.
class ZVFeedback
{
public:
    static ZVFeedback *sharedZVFeedback();

    // For the bar of the next screen; red in place of what is no colour.
    void setZVFBCustomColor(const QColor &color) { ZVFB_CUSTOMCOLOR = color.isValid() ? color : Qt::red; }
    // Lays the conversation over the parent, in place of an earlier one. Without parent, app, user or
    // credential an alert says so.
    void showZVFeedbackViewOnParentView(ViewController *parentView, const FeedbackParameters &parameters);
    // The one that is open now, if it is this user's.
    ZVFeedbackViewController *conversationOf(const QString &userID) const;

    QColor ZVFB_CUSTOMCOLOR = Qt::red;

private:
    ZVFeedback() = default;

    QPointer<ZVFeedbackViewController> m_fbCtrl;
};
