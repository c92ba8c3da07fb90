pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core
import News.News

Rectangle {
    id: view

    required property SearchViewController controller

    function search() {
        view.forceActiveFocus(); // the keyboard goes
        controller.search(field.text);
    }

    color: "white"

    Rectangle {
        id: bar

        width: parent.width
        height: 64
        color: Theme.color
        z: 1

        BarButton {
            y: 20
            objectName: "back"
            glyph: "arrow_back_ios_new"
            onTapped: view.controller.back()
        }
        Rectangle {
            x: 44
            y: 27
            width: 220
            height: 30
            radius: 15
            color: "white"

            Icon { x: 8; anchors.verticalCenter: parent.verticalCenter; size: 18; glyph: "search"; color: Colors.quietText }
            TextField {
                id: field

                x: 28
                width: parent.width - 56
                height: parent.height
                padding: 0
                objectName: "search field"
                text: view.controller.content
                placeholderText: "搜索新闻"
                placeholderTextColor: Colors.quietText
                color: Colors.text
                font.pixelSize: 14
                maximumLength: 100
                inputMethodHints: Qt.ImhNoPredictiveText
                background: null
                onAccepted: view.search()
            }
            BarButton {
                x: parent.width - 30
                width: 30
                height: parent.height
                objectName: "clear"
                glyph: "cancel"
                size: 18
                ink: Colors.faintSign
                visible: field.text !== ""
                onTapped: { field.clear(); field.forceActiveFocus(); }
            }
        }
        Tappable {
            x: 264
            y: 20
            width: 56
            height: 44
            Accessible.name: "搜索"
            onTapped: view.search()

            PlainText {
                anchors.fill: parent
                text: "搜索"
                color: "white"
                font.pixelSize: 15
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
            }
        }
    }
    RefreshListView {
        id: list

        anchors { fill: parent; topMargin: bar.height }
        refresh: view.controller.tableView
        model: view.controller.rows
        onDragStarted: view.forceActiveFocus()

        delegate: NewsCell {
            width: list.width
            onTapped: view.controller.open(record)
            onPlayed: view.controller.play(record)
        }
    }
    Connections {
        target: view.controller

        function onContentChanged() { field.text = view.controller.content; }
        function onAppearedChanged() { if (view.controller.appeared && field.text === "") field.forceActiveFocus(); }
    }
}
