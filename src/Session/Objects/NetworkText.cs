namespace Tamberlyn.Session;

/// <summary>Texts of limited length, cut the same way on every peer.</summary>
public static class NetworkText
{
    public static string Cut(string? text, int capacity)
    {
        if (text is null)
            return "";
        if (text.Length <= capacity)
            return text;
        // Half of a character that needs two units is no text.
        return text[..(char.IsHighSurrogate(text[capacity - 1]) ? capacity - 1 : capacity)];
    }
}
