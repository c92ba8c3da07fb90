pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core
import News.Square

Rectangle {
    id: view

    required property HDTopicPickerViewController controller
    readonly property bool searching: field.activeFocus || field.text !== ""

    function endSearch() {
        field.clear();
        field.focus = false;
    }

    objectName: "topic picker"
    color: "white"

    Rectangle {
        id: searchBar

        y: bar.height
        width: view.width
        height: 44
        color: Colors.disabled

        Rectangle {
            anchors { fill: parent; margins: 8; rightMargin: view.searching ? cancel.width : 8 }
            radius: 5
            color: "white"

            NamedPicture { x: 7; y: 6; width: 16; height: 16; name: "hd_square_topic_picker_hash_symbol" }
            TextField {
                id: field

                anchors { fill: parent; leftMargin: 28; rightMargin: 6 }
                padding: 0
                objectName: "topic search"
                placeholderText: "话题、文章、音乐、商品"
                placeholderTextColor: Colors.quietText
                color: Colors.text
                font.pixelSize: 14
                background: null
                onTextChanged: view.controller.search(text)
            }
        }
        Tappable {
            id: cancel

            anchors.right: parent.right
            width: 54
            height: parent.height
            visible: view.searching
            Accessible.name: "取消"
            onTapped: view.endSearch()

            PlainText { anchors.centerIn: parent; text: "取消"; color: Colors.action; font.pixelSize: 15 }
        }
    }
    Rectangle {
        id: section

        anchors.top: searchBar.bottom
        width: view.width
        height: 24
        color: Colors.ground

        PlainText { x: 12; anchors.verticalCenter: parent.verticalCenter; text: "热门"; color: Colors.softText; font.pixelSize: 13 }
    }
    ListView {
        id: list

        anchors { top: section.bottom; bottom: keyboardBar.visible ? keyboardBar.top : parent.bottom }
        width: view.width
        bottomMargin: Foot.room
        clip: true
        model: view.controller.rows

        delegate: Tappable {
            id: row

            required property topicRow record

            width: list.width
            height: 50
            pressedColor: Colors.pressed
            color: "white"
            Accessible.name: record.topic
            onTapped: view.controller.choose(record)

            Rectangle {
                x: 5
                y: 5
                width: 39
                height: 39
                radius: 4
                color: Colors.ground

                NamedPicture { anchors { fill: parent; margins: 8 } name: "hd_square_topic_picker_hash" }
            }
            PlainText {
                x: 52
                width: row.width - x - 8
                anchors.verticalCenter: parent.verticalCenter
                text: row.record.topic
                color: Colors.text
                font.pixelSize: 16
                maximumLineCount: 1
                elide: Text.ElideRight
            }
            Hairline { x: 52; y: row.height - 1 }
        }
    }
    WheelScroller {
        anchors.fill: list
        list: list
    }
    // Above the keyboard. Its button has no action.
    Tappable {
        id: keyboardBar

        y: view.height - Keyboard.height - height
        width: view.width
        height: 44
        visible: field.activeFocus
        color: Colors.disabled
        pressedOpacity: 1
        Accessible.role: Accessible.ToolBar

        Rectangle {
            x: 255
            y: 5
            width: 50
            height: 34
            radius: 3
            color: "transparent"
            border { width: 2; color: Colors.action }

            PlainText { anchors.centerIn: parent; text: "新建"; color: Colors.action; font.pixelSize: 15 }
        }
    }
    CustomNavBar {
        id: bar

        nav: view.controller.nav
    }
}
