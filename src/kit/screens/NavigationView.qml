pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Controls.Basic
import News.Kit

Item {
    id: view

    required property NavigationController controller

    Component {
        id: place

        ViewHost {}
    }

    StackView {
        id: stack

        anchors.fill: parent

        pushEnter: Transition {
            NumberAnimation { property: "x"; from: stack.width; to: 0; duration: 280; easing.type: Easing.OutCubic }
        }
        pushExit: Transition {
            NumberAnimation { property: "x"; from: 0; to: -stack.width / 3; duration: 280; easing.type: Easing.OutCubic }
        }
        popEnter: Transition {
            NumberAnimation { property: "x"; from: -stack.width / 3; to: 0; duration: 280; easing.type: Easing.OutCubic }
        }
        popExit: Transition {
            NumberAnimation { property: "x"; from: 0; to: stack.width; duration: 280; easing.type: Easing.OutCubic }
        }
        onBusyChanged: if (!busy) view.controller.transitionEnded()

        Component.onCompleted: {
            for (let i = 0; i < view.controller.stack.length; ++i)
                push(place, { controller: view.controller.stack[i] }, StackView.Immediate);
        }
    }

    ChildLayer {
        screens: view.controller.children
    }

    Connections {
        target: view.controller

        function onPushed(screen: ViewController, animated: bool) {
            stack.push(place, { controller: screen }, animated ? StackView.PushTransition : StackView.Immediate);
        }
        function onPopped(depth: int, animated: bool) {
            // Not by its depth: a screen that has left from under others keeps its place here until now.
            const target = stack.find(host => host.controller === view.controller.stack[depth - 1]);
            stack.pop(target, animated ? StackView.PopTransition : StackView.Immediate);
        }
    }
}
