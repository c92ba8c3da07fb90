#pragma once

#include <core/CustomNav.h>
#include <core/Doors.h>
#include <kit/WebPage.h>

struct BSAPIResponse;

// The article screen: the page that the platform made, below a title and a way back.
class ListAndCardNewDetailViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(WebPage *page READ page CONSTANT)
public:
    explicit ListAndCardNewDetailViewController(const Reading &reading);

    CustomNav *nav() const { return m_nav; }
    WebPage *page() const { return m_reading.contentWebView; }
    const News &currentNews() const { return m_reading.news; }

protected:
    void viewDidLoad() override;

private:
    void arrived(const BSAPIResponse &response);
    void back();

    Reading m_reading;
    CustomNav *m_nav;
};
