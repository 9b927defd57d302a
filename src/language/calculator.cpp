#include "language/calculator.h"

#include <QLocale>

#include <cmath>

#include "base/text.h"

namespace vebo::Calculator {
namespace {

/// One function for each level of the grammar, from the loosest to the tightest. Each reads from
/// the position on; absent means that the expression is not valid.
class Parser {
public:
    explicit Parser(const QString &expression)
        : text_(expression) {}

    std::optional<double> parse() {
        const std::optional<double> value = expression();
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
            const Value next = term();
            if (!next)
                return {};
            *value += isSum ? *next : -*next;
        }
        return value;
    }

    Value term() {
        Value value = power();
        while (value) {
            const bool isProduct = take(u'*');
            if (!isProduct && !take(u'/'))
                break;
            const Value next = power();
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
        while (value && take(u'%'))
            *value /= 100;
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
};

} // namespace

std::optional<double> evaluate(QStringView expression) {
    constexpr qsizetype longest = 10'000;
    if (expression.size() > longest)
        return {};
    QString plain;
    plain.reserve(expression.size());
    for (const QChar character : expression) {
        if (character == u'×')
            plain += u'*';
        else if (character == u'÷' || character == u':')
            plain += u'/';
        else if (character == u',')
            plain += u'.';
        else if (!character.isSpace())
            plain += character;
    }
    const std::optional<double> value = Parser(plain).parse();
    return value && std::isfinite(*value) ? value : std::nullopt;
}

QString format(double value, Language language) {
    constexpr double wholeSteps = 1e11; // from here on a double holds no more than 4 decimals
    if (std::abs(value) < wholeSteps)
        value = std::nearbyint(value * 1e4) / 1e4 + 0.0; // never "-0"
    QLocale locale = localeOf(language);
    locale.setNumberOptions(QLocale::OmitGroupSeparator);
    return locale.toString(value, 'f', QLocale::FloatingPointShortest);
}

} // namespace vebo::Calculator
