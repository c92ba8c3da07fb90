#pragma once

#include "CashOutScreen.h"

// How a withdrawal has ended, as far as anybody knows. Its way back leads to the coins' home.
class WDResultViewController : public CashOutScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(bool success READ isSuccess CONSTANT)
    Q_PROPERTY(QString glyph READ glyph CONSTANT)
    Q_PROPERTY(QString headline READ headline CONSTANT)
    Q_PROPERTY(QString information READ information CONSTANT)
public:
    enum class Outcome {
        Submitted,
        Failed,
        Unknown, // the answer was lost, and the coins may be gone
    };
    // `failureMessage` is the service's reason for a failure.
    WDResultViewController(const GMInitParameters &parameters, Outcome outcome,
                           const QString &failureMessage = {});

protected:
    void backBtnClicked() override;

private:
    bool isSuccess() const { return m_outcome == Outcome::Submitted; }
    QString glyph() const;
    QString headline() const;
    QString information() const;

    Outcome m_outcome;
    QString m_failureMessage;
};
