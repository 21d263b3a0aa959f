/*
 * Turns the words after "expect" or "wait-for" into a check that can be run repeatedly: once by
 * "expect", every frame by "wait-for". Read picks the form, with a comparison taking precedence
 * over a scene or visibility check. Syntax errors are thrown while parsing, whereas the returned
 * function looks up the game's state anew at each call.
 */
using System.Globalization;

namespace Tamberlyn.Engine;

/// <summary>Parses the condition of "expect" and "wait-for".</summary>
static class DriveCondition
{
    public const string Usage = "[no] \"TEXT\" | [no] object NAME | scene NAME | VALUE =|!=|<|<=|>|>= EXPECTED [within TOLERANCE]";

    static readonly string[] operators = ["=", "!=", "<", "<=", ">", ">="];

    /// <summary>The result returns null while the condition holds, otherwise a description of the mismatch.</summary>
    public static Func<string?> Read(DriveLine condition)
    {
        // Starts at 1 because a value name must precede the operator. A quoted "=" is not an
        // operator.
        for (var index = 1; index < condition.Count; index++)
            if (Array.Exists(operators, symbol => condition.IsKeyword(index, symbol)))
                return ReadComparison(condition, index);
        if (condition.IsKeyword(0, "scene"))
        {
            var scene = condition.Word(1);
            return () => Scene.Active.Name == scene ? null : $"expected {condition}, but it is {Scene.Active.Name}";
        }
        return ReadVisibility(condition);
    }

    static Func<string?> ReadVisibility(DriveLine condition)
    {
        var isNegated = condition.IsKeyword(0, "no");
        var index = isNegated ? 1 : 0;
        var isObject = condition.IsKeyword(index, "object");
        var name = condition.Word(isObject ? index + 1 : index);
        if (!isObject && !condition.IsQuoted(index))
            throw condition.Error($"'{name}' is neither a quoted text nor part of a comparison");
        // The condition holds when "nothing found" equals "negated": for no "Play", a missing text
        // gives true == true.
        return () => (isObject ? VisibleUi.FindObject(name) : VisibleUi.FindText(name)) is null == isNegated
            ? null : $"\"{name}\" is {(isNegated ? "" : "not ")}visible";
    }

    static Func<string?> ReadComparison(DriveLine condition, int operatorIndex)
    {
        var getActual = DriveValues.Read(condition.Slice(0, operatorIndex));
        var symbol = condition.Word(operatorIndex);
        // In "errors = 0 within 2", "within" is the last word but one, and the expected part is
        // cut to "0".
        var hasTolerance = condition.IsKeyword(condition.Count - 2, "within");
        var tolerance = hasTolerance ? condition.Number(condition.Count - 1) : 0;
        var expected = condition.Slice(operatorIndex + 1, condition.Count - (hasTolerance ? 2 : 0));
        // Throws while parsing if nothing is expected, as in "errors =".
        _ = expected.Word(0);
        // Orderings need a number, checked here; equality also accepts text.
        var bound = symbol is "=" or "!=" ? 0 : expected.Number(0);
        return () =>
        {
            var actual = getActual();
            // A value that is not a number, such as "none", parses to null, and ordering
            // comparisons with null are false. So "wait-for" keeps waiting until the value exists.
            var holds = symbol switch
            {
                "=" => AreEqual(actual, expected.ToString(), tolerance),
                "!=" => !AreEqual(actual, expected.ToString(), tolerance),
                "<" => (float?)ParseNumber(actual) < bound,
                "<=" => (float?)ParseNumber(actual) <= bound,
                ">" => (float?)ParseNumber(actual) > bound,
                _ => (float?)ParseNumber(actual) >= bound,
            };
            return holds ? null : $"expected {condition}, but it is {actual}";
        };
    }

    /// <summary>Compares word by word, and numbers by value, so that a tolerance applies to each component of a position.</summary>
    static bool AreEqual(string actual, string expected, float tolerance)
    {
        var (actualWords, expectedWords) = (actual.Split(' '), expected.Split(' '));
        // "1 2 3" equals "1.05 2 3" within 0.1. If either word is not a number the difference is
        // null, and only identical text matches.
        return actualWords.Length == expectedWords.Length && actualWords.Zip(expectedWords).All(pair =>
            pair.First == pair.Second || ParseNumber(pair.First) - ParseNumber(pair.Second) is { } difference && Math.Abs(difference) <= (decimal)tolerance);
    }

    /// <summary>
    /// Decimal keeps differences such as 0.3 - 0.2 exact, so they can meet a tolerance of 0.1.
    /// Exponents are not accepted.
    /// </summary>
    static decimal? ParseNumber(string word) =>
        decimal.TryParse(word, NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number) ? number : null;
}
