import QtQuick
import News.Square

// The ground of a list of posts: a touch on it puts away pop-up, copy label and keyboard.
MouseArea {
    required property Flickable list
    required property PostActions actions

    objectName: "beside the posts"
    parent: list.contentItem
    y: list.contentY
    z: -1
    width: list.width
    height: list.height
    onPressed: {
        actions.changePopView();
        actions.closeKeyboard();
    }
}
