#pragma once

#include <QObject>

struct BSAPIResponse;

// What the reader thinks of one article or photo set: given once, told to the platform, and remembered.
class ReaderVerdict : public QObject
{
    Q_OBJECT
public:
    enum State : int { None = 0, Praised = 1, SteppedOn = 2 };

    // Begins with what the phone remembers.
    explicit ReaderVerdict(const QString &newsId, QObject *parent = nullptr);

    State state() const { return m_ps; }
    // A second verdict only tells which one was given. Answers whether a request is under way now.
    bool clickPraisesOrStep(State verdict, const QString &accountType);

Q_SIGNALS:
    void given(State state);
    void failed(State state);

private:
    void clickPraisesOrStepCallBack(const BSAPIResponse &response, const QString &userId);

    QString m_newsId;
    State m_ps = None; // also while the request is under way
};
