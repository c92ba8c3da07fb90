import QtQuick
import News.Core
import News.Profile

// The bar; the two lists and the input bar are the page's children.
Rectangle {
    id: view

    required property MyCommentViewController controller

    color: "#f9f7f7"
    objectName: "personal page"

    CustomNavBar { nav: view.controller.nav }
}
