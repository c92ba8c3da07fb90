#pragma once

#include <kit/Clock.h>

// Tells the reader once a run that the platform refuses his login, as soon as he is neither paying nor asked
// something else.
class RefusedLogin : public QObject
{
public:
    explicit RefusedLogin(QObject *parent);

private:
    void tell();

    ClockTimer m_looks;
    bool m_isTold = false;
};
