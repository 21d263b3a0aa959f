/*
 * Parses a rule's condition into an open interval, so that one pair of comparisons in IsMet serves
 * all forms. Text that fits no form throws an error at its node.
 */
using System.Globalization;

namespace Tamberlyn.Engine;

/// <summary>A rule's condition on a parameter: "IsWalking", "not IsWalking", "Speed &gt; 0.5", "Speed &lt; 0.5" or, for integers, "IdleNum == 1".</summary>
readonly record struct AnimatorCondition(string Parameter, float LowerBound, float UpperBound)
{
    /// <summary>
    /// Both bounds are exclusive, so "Speed &gt; 0.5" fails at exactly 0.5.
    /// </summary>
    public bool IsMet(float value) => value > LowerBound && value < UpperBound;

    public static AnimatorCondition Read(DataNode node)
    {
        var words = node.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // Equality becomes a band: "IdleNum == 1" accepts values between 0.5 and 1.5. "not"
        // accepts anything below 0.5, including the 0 of an unset parameter.
        return words switch
        {
            [var name] => new(name, 0, float.PositiveInfinity),
            ["not", var name] => new(name, float.NegativeInfinity, 0.5f),
            [var name, ">", var limit] => new(name, ParseNumber(limit), float.PositiveInfinity),
            [var name, "<", var limit] => new(name, float.NegativeInfinity, ParseNumber(limit)),
            [var name, "==", var number] => new(name, ParseNumber(number) - 0.5f, ParseNumber(number) + 0.5f),
            _ => throw node.Error($"'{node.Text}' is not a condition such as 'IsWalking', 'not IsWalking' or 'Speed > 0.5'"),
        };

        float ParseNumber(string text) =>
            float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw node.Error($"'{text}' is not a number");
    }
}
