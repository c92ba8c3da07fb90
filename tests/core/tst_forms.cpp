/*
 * Drives form fields through edits, first without a window and then in a whole form. In the table
 * each edit gives a filter the text before and the text as edited, and the field answers with the
 * text it keeps and the place of the caret. The last test types into a form on a screen and checks
 * when the editing counts as ended and which colour the button takes from the bar.
 */
#include "Sample.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <core/forms/FormScreen.h>
#include <core/state/UserControl.h>

namespace {

const InputFilter card = InputFilters::digits({.most = 19, .size = 4, .separator = u' '});
const InputFilter amount = InputFilters::digits({.most = 9, .size = 3, .separator = u',', .fromEnd = true});

} // namespace

// Fields, their filters, and the frame in which they stand.
class TestForms : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void filtersShapeOrRefuseAnEdit_data();
    void filtersShapeOrRefuseAnEdit();
    void formIsFilledInInTheColourOfItsBar();
};

// The bar in a text is the caret.
void TestForms::filtersShapeOrRefuseAnEdit_data()
{
    QTest::addColumn<InputFilter>("filter");
    QTest::addColumn<QString>("before");
    QTest::addColumn<QString>("edited");
    QTest::addColumn<QString>("after");
    const auto row = [](const char *name, const InputFilter &filter, const char *before, const char *edited,
                        const char *after) { QTest::newRow(name) << filter << before << edited << after; };
    row("no filter", {}, "a", "a，|", "a，|");
    row("too long", InputFilters::atMost(3), "abc", "ax|bc", "a|bc");
    row("blanks do not count", InputFilters::atMostBesideBlanks(3), "12", "1 2 3|", "1 2 3|");
    row("a new group", card, "1234", "12345|", "1234 5|");
    row("typed in the middle", card, "1234", "19|234", "19|23 4");
    // The backspace took the space and no digit, so grouping puts the space back: the text is 1234
    // 5 again, and just the caret has moved, from 5 to 4.
    row("backspace passes a separator", card, "1234 5", "1234|5", "1234| 5");
    row("the twentieth digit", card, "1111 2222 3333 4444 555", "1111 2222 3333 4444 5556|",
        "1111 2222 3333 4444 555|");
    // One character that is no digit refuses the whole paste, so the 3 and the 4 beside it are not
    // kept either.
    row("pasted with a letter", card, "12", "123x4|", "12|");
    row("digits of another script", amount, "", "１２|", "|");
    row("amounts group from the end", amount, "", "12 345,67|", "1,234,567|");
    row("emptied", amount, "1", "|", "|");
}

void TestForms::filtersShapeOrRefuseAnEdit()
{
    QFETCH(const InputFilter, filter);
    QFETCH(const QString, before);
    QFETCH(QString, edited);
    FormField field(FormField::Number, {}, nullptr, filter);
    field.setText(before);
    // The caret has to be read while the bar is still in the text, because remove() changes edited
    // itself.
    const int caret = int(edited.indexOf('|'));
    const int place = field.edit(edited.remove('|'), caret);
    QTEST(field.text().insert(place, '|'), "after");
}

void TestForms::formIsFilledInInTheColourOfItsBar()
{
    FormScreen screen({}, "提现");
    FormField name(FormField::Text, "开户名称", nullptr), number(FormField::Number, "账号", nullptr, card);
    const QSignalSpy left(&number, &FormField::editingEnded);
    screen.nav()->setColor(QColor("#39b359"));
    Phone phone;
    showSample(phone, R"(FormPage {
        id: page
        required property FormField name
        required property FormField number
        anchors.fill: parent
        FormCard { FormFieldRow { field: page.name } FormFieldRow { field: page.number } }
        FormButton { objectName: "next"; text: "下一步" }
    })",
               {{"screen", QVariant::fromValue(&screen)},
                {"name", QVariant::fromValue(&name)},
                {"number", QVariant::fromValue(&number)}});

    QVERIFY(phone.type("账号", "6222x020"));
    phone.press(Qt::Key_Home);
    for (const Qt::Key key : {Qt::Key_9, Qt::Key_Minus, Qt::Key_8}) phone.press(key);
    // The keys come one at a time, so x and the minus are refused alone. 98 before 6222020 makes
    // 986222020, grouped by four from the front.
    QCOMPARE(number.text(), "9862 2202 0");
    QVERIFY(phone.sees("9862 2202 0") && left.isEmpty());
    screen.endEditing();
    QCOMPARE(left.size(), 1);

    const QPoint button = phone.item("next")->mapToScene({20, 20}).toPoint();
    QCOMPARE(phone.picture("form").pixelColor(button), QColor("#39b359"));
    screen.nav()->setColor(Qt::white); // a white button could not be read
    // The button is painted some time after the colour is set, so pictures are taken until one
    // agrees.
    QVERIFY(Phone::waitFor([&] { return phone.picture().pixelColor(button) == UserControl::themeColor(); }));
}

NEWS_TEST(TestForms)
#include "tst_forms.moc"
