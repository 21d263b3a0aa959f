using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The positions of a label's characters in its local space, for the caret and selection.</summary>
sealed class TextEdges
{
    /// <summary>For each line: its first character index, the next line's first index, and its top and bottom y.</summary>
    public readonly List<(int Start, int Next, float Top, float Bottom)> Lines = [];

    /// <summary>The x of each character's leading edge: the left edge, or the right edge in right-to-left text.</summary>
    public float[] Left { get; private set; } = [];

    public void Begin(int count)
    {
        Lines.Clear();
        if (Left.Length < count)
            Left = new float[Math.Max(count, Left.Length * 2)];
        Left.AsSpan().Fill(float.NaN);
    }

    /// <summary>The endpoints of the caret before the character at an index.</summary>
    public (Vector2 Low, Vector2 High) Caret(int place)
    {
        if (Lines.Count == 0)
            return default;
        var line = Lines[LineOf(place)];
        // Characters inside a glyph cluster use the position of the cluster's start.
        while (place > line.Start && float.IsNaN(Left[place]))
            place--;
        var x = float.IsNaN(Left[place]) ? 0 : Left[place];
        return (new(x, line.Bottom), new(x, line.Top));
    }

    /// <summary>The caret index nearest to a point.</summary>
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
