import QtQuick
import News.Kit
import News.Core
import News.Ads

// The launch advertisement above the app's icon and name.
Item {
    id: poster

    required property LaunchSplash splash

    Image {
        objectName: "launch advertisement"
        width: parent.width
        height: footer.y
        source: poster.splash.picture
        sourceSize { width: 640; height: 868 }
        fillMode: Image.PreserveAspectCrop
        autoTransform: true
        clip: true
    }
    Rectangle {
        id: footer

        y: parent.height - height
        width: parent.width
        height: 134
        color: Colors.bar

        Rectangle {
            x: 10
            y: 38
            width: 57
            height: 57
            radius: 12
            color: Theme.color

            NamedPicture { anchors.centerIn: parent; width: 38; height: 38; name: "icon-57"; color: "white" }
        }
        PlainText {
            x: 75
            y: 52
            width: 210
            height: 30
            text: Application.displayName
            color: "black"
            font.pixelSize: 20
            elide: Text.ElideRight
            verticalAlignment: Text.AlignVCenter
        }
    }
    Rectangle {
        x: parent.width - 30
        y: 30
        width: 20
        height: 20
        radius: 10
        color: Colors.shade
        visible: poster.splash.countsDown

        PlainText {
            objectName: "countdown"
            anchors.centerIn: parent
            text: poster.splash.adMaxShowTime
            color: "white"
            font.pixelSize: 13
        }
    }
    Tappable {
        objectName: "open launch advertisement"
        anchors.fill: parent
        visible: poster.splash.takesTap
        Accessible.name: poster.splash.words
        onTapped: poster.splash.startADClicked()
    }
    Tappable {
        x: parent.width - 100
        y: footer.y - 30
        width: 90
        height: 20
        radius: 3
        color: "#99ffffff"
        visible: poster.splash.countsDown
        Accessible.name: skip.text
        onTapped: poster.splash.skipBtnClicked()

        PlainText { id: skip; anchors.centerIn: parent; text: "跳过广告>>"; color: "#5b5b5b"; font.pixelSize: 14 }
    }
}
