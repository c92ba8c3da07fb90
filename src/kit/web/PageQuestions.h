#pragma once

#include <kit/dialogs/Alert.h>

// What a page asks its reader. It lies over the screen's own buttons, so a page that goes on asking can be
// silenced, until the app loads something by itself.
class PageQuestions : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Each page has its own")
public:
    using QObject::QObject;

    // From the web view: 0 an alert, after which the script goes on at once; for 1, a question, and 2, a
    // question for a text, it waits for the reader.
    Q_INVOKABLE void ask(int kind, const QString &message, const QString &text);
    // The page that waits for an answer is left. Its alerts stay.
    void takeBack();
    // The next page may ask anew.
    void unsilence();

Q_SIGNALS:
    void answered(bool accepted, const QString &text);

private:
    void showAlert(const QString &message);

    QList<QPointer<Alert>> m_alerts; // they outlast the page
    QPointer<Alert> m_question;
    int m_asked = 0;
    bool m_isSilenced = false;
};
