pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Frame

// The community home: a card a column, with its picture and what is new there.
Item {
    id: view

    required property ColumnHomeViewController controller

    Rectangle { anchors.fill: parent; color: "#f4f5f7" }
    ListView {
        id: list

        anchors { fill: parent; topMargin: bar.height; bottomMargin: 49 }
        clip: true
        model: view.controller.columns
        spacing: 10
        bottomMargin: 10

        header: Item {
            width: list.width
            height: 130

            HomeGround {
                width: parent.width
                height: 120
                address: view.controller.background
            }
        }
        delegate: CommunityCard {
            required property int index

            x: 10
            width: list.width - 20
            onTapped: view.controller.open(index)
        }
    }
    HomeTitle {
        id: bar

        title: view.controller.title
    }
    ChildLayer {
        anchors.fill: parent
        screens: view.controller.children
    }
}
