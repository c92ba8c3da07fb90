#pragma once

#include <profile/table/TableScreen.h>

// Whether the system lets the app have notifications, and how the running app announces a message.
class MessageSettingViewController : public TableScreen
{
    Q_OBJECT
public:
    MessageSettingViewController();
};
