#pragma once

#include <core/records/News.h>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>

struct BSAPIResponse;

// A reader tells what is wrong with an article.
class ReportNewsViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QString text READ text NOTIFY textChanged)
public:
    explicit ReportNewsViewController(const News &myNews);

    CustomNav *nav() const { return m_nav; }
    QString text() const { return m_text; }

    Q_INVOKABLE void textViewDidChange(const QString &text);
    Q_INVOKABLE void textViewDidEndEditing();
    // Also the keyboard's return key.
    Q_INVOKABLE void rightBtnClicked();

Q_SIGNALS:
    // The field shows something else than the text.
    void textChanged();

private:
    void leftButtonPress();
    void reportNewsCallback(const BSAPIResponse &response);

    News m_myNews;
    CustomNav *m_nav;
    QString m_text;
};
