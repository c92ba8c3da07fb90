import QtQuick
import News.Kit
import News.Core

// A picture button of the input bar. It stays at the foot when the bar grows.
Tappable {
    id: button

    required property string picture

    y: parent.height - 42
    width: 35
    height: 35
    preventStealing: true

    NamedPicture { anchors.centerIn: parent; width: 28; height: 28; name: button.picture }
}
