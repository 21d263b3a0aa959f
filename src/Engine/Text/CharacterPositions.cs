using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The positions of a label's characters in its local space, for the caret and selection.</summary>
sealed class CharacterPositions
{
    /// <summary>For each line: its first character index, the next line's first index, and its top and bottom y.</summary>
    public readonly List<(int Start, int Next, float Top, float Bottom)> Lines = [];

    /// <summary>The x of each character's leading edge: the left edge, or the right edge in right-to-left text.</summary>
    public float[] LeadingEdges { get; private set; } = [];

    public void Begin(int count)
    {
        Lines.Clear();
        if (LeadingEdges.Length < count)
            LeadingEdges = new float[Math.Max(count, LeadingEdges.Length * 2)];
        LeadingEdges.AsSpan().Fill(float.NaN);
    }

    /// <summary>The endpoints of the caret before the character at an index.</summary>
    public (Vector2 Bottom, Vector2 Top) GetCaret(int index)
    {
        if (Lines.Count == 0)
            return default;
        var line = Lines[LineOf(index)];
        // Characters inside a glyph cluster use the position of the cluster's start.
        while (index > line.Start && float.IsNaN(LeadingEdges[index]))
            index--;
        var x = float.IsNaN(LeadingEdges[index]) ? 0 : LeadingEdges[index];
        return (new(x, line.Bottom), new(x, line.Top));
    }

    /// <summary>The caret index nearest to a point.</summary>
    public int NearestIndex(Vector2 point)
    {
        if (Lines.Count == 0)
            return 0;
        var row = 0;
        while (row + 1 < Lines.Count && point.Y < Lines[row].Bottom)
            row++;
        var line = Lines[row];
        var best = line.Start;
        for (var i = line.Start; i < line.Next; i++)
            if (!float.IsNaN(LeadingEdges[i]) && Math.Abs(LeadingEdges[i] - point.X) < Math.Abs(LeadingEdges[best] - point.X))
                best = i;
        return best;
    }

    public int LineOf(int index)
    {
        var row = 0;
        while (row + 1 < Lines.Count && index >= Lines[row].Next)
            row++;
        return row;
    }
}
