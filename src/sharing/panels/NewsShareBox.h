#pragma once

#include "PopShareBox.h"

#include <sharing/sending/NewsShare.h>

// The box of a screen that shows an article or a photo set. It is kept as long as that screen.
class NewsShareBox : public PopShareBox
{
    Q_OBJECT
public:
    static void showOver(ViewController *screen, const NewsShare &item);

private:
    explicit NewsShareBox(ViewController *screen);
    void shareBtnClicked(int tag);

    NewsShare m_item;
};
