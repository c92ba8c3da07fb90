pragma ComponentBehavior: Bound

import QtQuick
import News.Comments

Column {
    id: view

    required property ArticleCommentsController controller

    objectName: "article comments"

    Repeater {
        model: view.controller.comments

        delegate: CommentCell {
            required property int index

            width: view.width
            onTouched: view.controller.hiddenKeyBoard()
            onAnswered: view.controller.huiFuCLick(index)
            onReplyAnswered: place => view.controller.replyBtnClicked(index, place)
            onFolded: view.controller.fold(index)
        }
    }
}
