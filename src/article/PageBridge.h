#pragma once

#include <kit/web/WebPage.h>
#include <optional>

// What an article page asks of the app by having its web view load an address.
struct PageWish
{
    enum class Kind {
        Load,     // the web view goes there
        Nothing,  // nobody does anything
        Phone,    // call the number
        Tag,      // search the tag
        Link,     // open the address in a browser of its own
        ShopLink, // open the address in the shop's browser
        Mail,     // write to the address
        Picture,  // show the pictures, beginning at the number
        Verdict   // praise (1) or step (2)
    };
    Kind kind = Kind::Load;
    QString text = {};
    int number = 0;
};

// Reads the wish out of a navigation. The bases are "http://" and a host, without a slash at the end.
// Only documents from the news base may call the app, and only a tapped link writes mail.
struct PageBridge
{
    QString newsBase;
    QString shopBase;

    // The page stands once it has been loaded completely for the first time.
    PageWish read(const WebPage::Navigation &navigation, bool pageStands) const;

private:
    std::optional<PageWish> call(const QString &raw) const;
    PageWish link(const QString &raw) const;
};
