namespace Tamberlyn.Session;

/// <summary>Truncates strings to a networked property's capacity, identically on every peer.</summary>
public static class NetworkString
{
    public static string Truncate(string? text, int capacity)
    {
        if (text is null)
            return "";
        if (text.Length <= capacity)
            return text;
        // Don't split a surrogate pair.
        return text[..(char.IsHighSurrogate(text[capacity - 1]) ? capacity - 1 : capacity)];
    }
}
