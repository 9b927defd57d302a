/*
 * Turns a sum in words or signs into a number. The text is first rewritten into plain signs and
 * numbers, in an order that matters, and then read by a recursive descent parser that must use it
 * up to the end. Failure travels as an absent value through each level up to the caller. A
 * question is tested for a sum by evaluating what is left of it, but its text is given back, so
 * the number still has to be computed.
 */
#include "language/calculator.h"

#include <QLocale>
#include <QRegularExpression>

#include <cmath>

namespace vebo::Calculator {
namespace {

/// One function for each level of the grammar, from the loosest to the tightest. Each reads from
/// the position on; absent means that the expression is not valid.
class Parser {
public:
    // Holds a view, so the text must outlive the parser. The position is not reset: one parser
    // reads one text.
    explicit Parser(const QString &expression)
        : text_(expression) {}

    std::optional<double> parse() {
        const std::optional<double> value = expression();
        // Anything left over makes the text invalid: in "2+3)" the sum is read, but the bracket
        // remains.
        return position_ == text_.size() ? value : std::nullopt;
    }

private:
    using Value = std::optional<double>;

    Value expression() {
        Value value = term();
        while (value) {
            const bool isSum = take(u'+');
            if (!isSum && !take(u'-'))
                break;
            Value next = term();
            if (!next)
                return {};
            // "80+15%": the next term is 0.15 and a share, so it becomes 0.15 × 80 = 12 and the
            // sum 92. The value so far counts: "100+10%+10%" is 110, then 121.
            if (isShare_) // of what stands before it
                *next *= *value;
            *value += isSum ? *next : -*next;
        }
        return value;
    }

    Value term() {
        isShare_ = false;
        Value value = power();
        while (value) {
            const bool isProduct = take(u'*');
            if (!isProduct && !take(u'/'))
                break;
            const Value next = power();
            // A percentage inside a product is a plain factor: "80+2*10%" adds 0.2, not a share of
            // 80.
            isShare_ = false;
            if (!next || (!isProduct && *next == 0))
                return {};
            *value = isProduct ? *value * *next : *value / *next;
        }
        return value;
    }

    /// "2^3^2" is 2^9, and "-2^2" is 4.
    Value power() {
        const Value base = unary();
        if (!base || !take(u'^'))
            return base;
        // Read by this same level, so powers group from the right; the exponent may have a sign,
        // and "2^-1" is 0.5.
        const Value exponent = nested(&Parser::power);
        return exponent ? Value(std::pow(*base, *exponent)) : Value();
    }

    Value unary() {
        if (take(u'+'))
            return nested(&Parser::unary);
        if (!take(u'-'))
            return postfix();
        const Value value = nested(&Parser::unary);
        return value ? Value(-*value) : Value();
    }

    Value postfix() {
        Value value = primary();
        // A bracket leaves the flag of its inside behind. Cleared here, "80+(15%)" adds a plain
        // 0.15.
        isShare_ = false;
        while (value && take(u'%')) {
            *value /= 100;
            isShare_ = true;
        }
        return value;
    }

    Value primary() {
        if (take(u'(')) {
            const Value value = nested(&Parser::expression);
            return take(u')') ? value : Value();
        }
        const qsizetype start = position_;
        while (position_ < text_.size() && (isDigit(text_[position_]) || text_[position_] == u'.'))
            ++position_;
        bool isNumber = false;
        const double value = text_.sliced(start, position_ - start).toDouble(&isNumber);
        return isNumber ? Value(value) : Value();
    }

    /// Expressions come from language models: thousands of brackets must not exhaust the stack.
    Value nested(Value (Parser::*level)()) {
        constexpr int deepest = 200;
        if (depth_ == deepest)
            return {};
        // Counts the levels open now, not the brackets of the whole text. Signs and powers count
        // too, since "----5" recurses as well.
        ++depth_;
        const Value value = (this->*level)();
        --depth_;
        return value;
    }

    static bool isDigit(QChar character) { return character >= u'0' && character <= u'9'; }

    bool take(QChar symbol) {
        const bool isNext = position_ < text_.size() && text_[position_] == symbol;
        position_ += isNext;
        return isNext;
    }

    const QStringView text_;
    qsizetype position_ = 0;
    int depth_ = 0;
    bool isShare_ = false; ///< the last term is a percentage alone
};

/// "2,500" and "1.250" as the user's language means them.
QString plainNumber(const QString &number, Language language) {
    const QLocale locale = localeOf(language);
    const QString group = locale.groupSeparator(), point = locale.decimalPoint();
    static const QRegularExpression groups(R"(^\d{1,3}([.,]\d{3})+([.,]\d+)?$)");
    QString plain = number;
    // Only where the separators stand in groups of three: in Italian "1.250" becomes 1250, while
    // "12.5" stays 12.5.
    if (groups.match(number).hasMatch())
        plain.remove(group);
    return plain.replace(point, QStringLiteral("."));
}

/// The expression with the signs that the parser knows.
QString plainExpression(QString text, const QString &said, Language language) {
    // The operands are looked at but not consumed, so the 3 of "2 x 3 x 4" can serve both signs.
    const auto between = [](const QString &signs) {
        return QRegularExpression(R"((?<=[\d)%\s])\s*(?:)" + signs + R"()\s*(?=[\d(.\s]))",
                                  QRegularExpression::CaseInsensitiveOption |
                                      QRegularExpression::UseUnicodePropertiesOption);
    };
    // The order counts: "diviso per" must go before the bare "per", which would become a product.
    static const std::pair<QRegularExpression, QString> signs[] = {
        {between(R"(\b(?:diviso(?: per)?|fratto|divided by)\b)"), "/"},
        {between(R"([x×]|\b(?:di|of|per|times|multiplied by)\b)"), "*"},
        {between(R"(\b(?:più|piu|plus)\b)"), "+"},
        {between(R"(\b(?:meno|minus)\b)"), "-"}};
    static const QRegularExpression number(R"(\d+([.,]\d+)+)");
    static const QRegularExpression percent(R"((?<=\d)\s*(?:per\s?cento|per\s?cent)\b)",
                                            QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression currency(R"([$€£¥])");
    // Before the signs, or the "per" of "15 per cento di 80" would become a product. This way the
    // text ends as "15%*80", which is 12.
    text.replace(percent, "%");
    for (const auto &[word, sign] : signs)
        text.replace(word, sign);
    text.remove(currency);
    for (auto match = number.match(text); match.hasMatch();) {
        const QString written = match.captured();
        QString plain = written;
        // A number in the user's own words follows their language; in others the comma is a
        // decimal point, so "2,500" is 2.5.
        if (said.contains(written))
            plain = plainNumber(written, language);
        plain.replace(u',', u'.');
        text.replace(match.capturedStart(), written.size(), plain);
        // The replacement may be shorter, so the search goes on right behind it in the changed
        // text.
        match = number.match(text, match.capturedStart() + plain.size());
    }
    return text;
}

} // namespace

std::optional<double> evaluate(QStringView expression, const QString &said, Language language) {
    constexpr qsizetype longest = 10'000;
    if (expression.size() > longest)
        return {};
    QString plain = plainExpression(expression.toString(), said, language);
    plain.replace(u'÷', u'/').replace(u':', u'/').replace(u',', u'.');
    // Only now, since the words above are found by the spaces around them.
    plain.removeIf([](QChar character) { return character.isSpace(); });
    const std::optional<double> value = Parser(plain).parse();
    // "10^400" overflows to infinity and "(-8)^0.5" is not a number; both end as absent.
    return value && std::isfinite(*value) ? value : std::nullopt;
}

std::optional<QString> sumIn(const QString &question) {
    static const QRegularExpression asked(
        R"(^\s*(?:(?:quanto|quant'è|cosa|che|fa|fanno|è|calcola|calcolami|dimmi|il|)"
        R"(what's|what|is|how much|calculate|compute|work out|tell me)\s+)*(.*?)[\s?.=]*$)",
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression onlyNumber(R"(^[\d\s.,]*$)");
    const QString sum = asked.match(question).captured(1);
    // A lone number such as "10.30" would evaluate too, but asks for no sum; an empty rest is
    // ruled out with it.
    const bool isSum = !onlyNumber.match(sum).hasMatch() && evaluate(sum, question);
    return isSum ? std::optional(sum) : std::nullopt;
}

QString format(double value, Language language) {
    constexpr double wholeSteps = 1e11; // from here on a double holds no more than 4 decimals
    // 2.34567 becomes 23457 steps of a ten-thousandth, so 2.3457. Adding 0.0 turns the negative
    // zero left by -0.00001 into a plain one.
    if (std::abs(value) < wholeSteps)
        value = std::nearbyint(value * 1e4) / 1e4 + 0.0; // never "-0"
    QLocale locale = localeOf(language);
    locale.setNumberOptions(QLocale::OmitGroupSeparator);
    // The fewest digits that read back as the same double, without an exponent: 96 gets no
    // decimals.
    return locale.toString(value, 'f', QLocale::FloatingPointShortest);
}

} // namespace vebo::Calculator
