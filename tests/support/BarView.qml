import QtQuick
import News.Core

// A screen with nothing but its bar.
Rectangle {
    id: view

    required property var controller

    CustomNavBar { nav: view.controller.nav }
}
