import QtQuick
import News.Kit
import News.Coins

Tappable {
    required property TapArea controller

    objectName: controller.title
    onTapped: controller.press()
}
