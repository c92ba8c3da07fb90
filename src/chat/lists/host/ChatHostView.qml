import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Chat

// The chat's home: its bar, two tabs, and their pages side by side.
Rectangle {
    id: view

    required property NobChatHostViewController controller

    ChatBar { id: bar; screen: view.controller }
    Rectangle {
        id: strip

        y: bar.height
        width: view.width
        height: 44
        color: "#f9f9f9"

        ChatTab {
            x: 1
            title: "消息"
            ink: bar.color
            onTapped: view.controller.selectTab(0)

            UnreadBadge { objectName: "badge:消息"; badge: view.controller.badge }
        }
        ChatTab { x: 160; title: "通讯录"; ink: bar.color; onTapped: view.controller.selectTab(1) }
        Hairline { y: strip.height - 1; color: Colors.edge }
        Rectangle {
            x: 1 + view.controller.currentTab * width
            y: strip.height - height
            width: 159
            height: 3
            color: bar.color

            Behavior on x {
                NumberAnimation { duration: 200; easing.type: Easing.OutCubic }
            }
        }
    }
    SwipeView {
        y: strip.y + strip.height
        width: view.width
        height: view.height - y
        clip: true
        currentIndex: view.controller.currentTab
        onCurrentIndexChanged: view.controller.selectTab(currentIndex)

        ViewHost { controller: view.controller.messages }
        ViewHost { controller: view.controller.contacts }
    }
}
