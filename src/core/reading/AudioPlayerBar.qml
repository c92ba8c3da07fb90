import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// The audio bar's face. While it is paused, it follows a finger to the side and can be swiped away.
Rectangle {
    id: bar

    required property AudioPlayerView controller

    radius: 6
    color: "#f8262c34"
    objectName: "audio bar"
    opacity: 1 - Math.abs(x) / 400

    NumberAnimation {
        id: slide

        function letGo() {
            const shortestSwipe = 60;
            to = Math.abs(bar.x) > shortestSwipe ? Math.sign(bar.x) * 320 : 0;
            start();
        }

        target: bar
        property: "x"
        duration: 150
        onFinished: {
            if (to !== 0) bar.controller.dismiss();
            bar.x = 0;
        }
    }
    MouseArea {
        anchors.fill: parent
        enabled: !slide.running
        drag { target: bar.controller.paused ? bar : null; axis: Drag.XAxis; filterChildren: true; smoothed: false }
        drag.onActiveChanged: if (!drag.active) slide.letGo()

        Tappable {
            x: 2
            y: 1
            width: 52
            height: 52
            objectName: bar.controller.playing ? "pause audio" : "play audio"
            Accessible.name: bar.controller.playing ? "暂停" : "播放"
            onTapped: bar.controller.palyAudio()

            Icon {
                anchors.centerIn: parent
                size: 36
                glyph: bar.controller.playing ? "pause_circle_filled" : "play_circle_filled"
                color: "white"
            }
        }
    }
    Slider {
        id: slider

        x: 56
        y: 12
        width: 234
        height: 20
        padding: 0
        objectName: "audio position"
        to: bar.controller.length
        onMoved: bar.controller.sliderChanged(value)
        onPressedChanged: bar.controller.sliderHeld(pressed)

        Binding on value {
            when: !slider.pressed
            value: bar.controller.position
            restoreMode: Binding.RestoreNone
        }
        background: Rectangle {
            y: 9
            width: slider.width
            height: 2
            radius: 1
            color: Colors.softText

            Rectangle {
                width: slider.visualPosition * parent.width
                height: parent.height
                radius: 1
                color: "white"
            }
        }
        handle: Rectangle {
            x: slider.visualPosition * (slider.width - width)
            y: (slider.height - height) / 2
            width: slider.pressed ? 16 : 12
            height: width
            radius: width / 2
            color: "white"
        }
    }
    PlainText {
        x: 56
        y: 36
        text: bar.controller.progessLabel
        color: "white"
        font.pixelSize: 9
    }
    PlainText {
        x: slider.x + slider.width - width
        y: 36
        text: bar.controller.durationLabel
        color: "white"
        font.pixelSize: 9
    }
    BusyIndicator {
        anchors.centerIn: parent
        width: 32
        height: 32
        running: bar.controller.loading
        visible: running
        palette.dark: "white"
    }
}
