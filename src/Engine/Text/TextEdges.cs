using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Where the characters of a label stand, in the units of its rectangle: what a caret and a selection need.</summary>
sealed class TextEdges
{
    /// <summary>First character, first one of the next line, upper and lower edge.</summary>
    public readonly List<(int Start, int Next, float Top, float Bottom)> Lines = [];

    /// <summary>The edge at which each character begins: the left one, or the right one in text that runs to the left.</summary>
    public float[] Left { get; private set; } = [];

    public void Begin(int count)
    {
        Lines.Clear();
        if (Left.Length < count)
            Left = new float[Math.Max(count, Left.Length * 2)];
        Left.AsSpan().Fill(float.NaN);
    }

    /// <summary>The caret before a character, as a line from below to above.</summary>
    public (Vector2 Low, Vector2 High) Caret(int place)
    {
        if (Lines.Count == 0)
            return default;
        var line = Lines[LineOf(place)];
        // The inner characters of a sign that is drawn as one stand where it begins.
        while (place > line.Start && float.IsNaN(Left[place]))
            place--;
        var x = float.IsNaN(Left[place]) ? 0 : Left[place];
        return (new(x, line.Bottom), new(x, line.Top));
    }

    /// <summary>The place between characters that is nearest to a point.</summary>
    public int Nearest(Vector2 point)
    {
        if (Lines.Count == 0)
            return 0;
        var row = 0;
        while (row + 1 < Lines.Count && point.Y < Lines[row].Bottom)
            row++;
        var line = Lines[row];
        var best = line.Start;
        for (var i = line.Start; i < line.Next; i++)
            if (!float.IsNaN(Left[i]) && Math.Abs(Left[i] - point.X) < Math.Abs(Left[best] - point.X))
                best = i;
        return best;
    }

    public int LineOf(int place)
    {
        var row = 0;
        while (row + 1 < Lines.Count && place >= Lines[row].Next)
            row++;
        return row;
    }
}
