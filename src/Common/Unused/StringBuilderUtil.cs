/*
 * Joins texts in a StringBuilder with a chosen starting capacity.
 */
using System.Text;

namespace Tamberlyn.Common;

/// <summary>Joins strings with commas.</summary>
public static class StringBuilderUtil
{
    const string SEPARATOR = ", ";

    /// <summary>
    /// Null texts count as empty but keep their separator: "a", null, "b" gives "a, , b".
    /// </summary>
    public static string Build(params ReadOnlySpan<string?> texts) => Build(256, texts);

    public static string Build(int capacity, params ReadOnlySpan<string?> texts) =>
        new StringBuilder(capacity).AppendJoin(SEPARATOR, texts).ToString();
}
