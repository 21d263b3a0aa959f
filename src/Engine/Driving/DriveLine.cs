using System.Globalization;
using System.Text;

namespace Tamberlyn.Engine;

/// <summary>One line of a drive file, split into words. Strings with spaces are quoted; # starts a comment.</summary>
public sealed class DriveLine
{
    readonly string file;
    readonly int number;
    readonly string text;
    readonly List<(string Text, bool IsQuoted)> words = [];

    internal DriveLine(string file, int number, string text)
    {
        this.file = file;
        this.number = number;
        this.text = text;
        Split(text);
    }

    DriveLine(DriveLine whole, int start, int end)
    {
        file = whole.file;
        number = whole.number;
        text = whole.text;
        words = whole.words[start..end];
    }

    public int Count => words.Count;

    public string Location => $"{file}:{number}";

    /// <summary>What a waiting step saw last; added to the message when the step times out.</summary>
    public string? Status { get; set; }

    public string Word(int index) => index < words.Count ? words[index].Text : throw Error("an argument is missing at the end");

    /// <summary>What follows the first word of the whole line, as written.</summary>
    public string TextAfterFirstWord => text.TrimStart().Split((char[]?)null, 2) is [_, var rest] ? rest : "";

    public bool IsQuoted(int index) => index < words.Count && words[index].IsQuoted;

    public float Number(int index, float? defaultValue = null)
    {
        if (index >= words.Count && defaultValue is { } value)
            return value;
        return float.TryParse(Word(index), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number : throw Error($"'{Word(index)}' is not a number");
    }

    public int Integer(int index, int? defaultValue = null)
    {
        if (index >= words.Count && defaultValue is { } value)
            return value;
        return int.TryParse(Word(index), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
            ? number : throw Error($"'{Word(index)}' is not an integer");
    }

    /// <summary>Whether the word at the index is this unquoted keyword.</summary>
    public bool IsKeyword(int index, string keyword) => index < words.Count && words[index] == (keyword, false);

    public override string ToString() => string.Join(' ', words.Select(static word => word.Text));

    internal DriveLine Slice(int start, int end) => new(this, start, end);

    public DriveException Error(string message) => new($"{Location}: {message}");

    void Split(string text)
    {
        for (var i = 0; i < text.Length;)
        {
            if (char.IsWhiteSpace(text[i]))
                i++;
            else if (text[i] == '#')
                return;
            else if (text[i] == '"')
                i = ReadQuoted(text, i + 1);
            else
            {
                var end = i;
                while (end < text.Length && !char.IsWhiteSpace(text[end]))
                    end++;
                words.Add((text[i..end], false));
                i = end;
            }
        }
    }

    int ReadQuoted(string text, int i)
    {
        var word = new StringBuilder();
        for (; i < text.Length && text[i] != '"'; i++)
        {
            if (text[i] == '\\' && i + 1 < text.Length)
                i++;
            word.Append(text[i]);
        }
        if (i == text.Length)
            throw Error("a quotation mark is missing at the end");
        words.Add((word.ToString(), true));
        return i + 1;
    }
}

/// <summary>A syntax error or a failed step in a drive file. The message names the file and line.</summary>
public sealed class DriveException(string message) : Exception(message);
