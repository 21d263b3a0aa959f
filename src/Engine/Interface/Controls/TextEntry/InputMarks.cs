/*
 * Builds the quads that mark the caret, the selected range and the composed characters over a
 * text. Set replaces the whole state at once and requests a rebuild, and Build draws nothing
 * without edges or focus. IsCaretVisible can be switched separately, which hides the caret but
 * leaves the other marks.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Draws an input field's caret, selection highlight and IME composition underline.</summary>
sealed class InputMarks : Graphic
{
    static readonly Pixel ink = new(255, 255, 255);
    TextEdges? edges;
    (int Start, int End) selection;
    int caret;
    int composed;
    bool isFocused;

    public bool IsCaretVisible
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkShape();
        }
    } = true;

    public void Set(TextEdges textEdges, bool hasFocus, int caretPlace, (int Start, int End) selected, int compositionLength)
    {
        (edges, isFocused, caret, selection, composed) = (textEdges, hasFocus, caretPlace, selected, compositionLength);
        IsCaretVisible = true;
        // The setter above requests a rebuild only if the visibility changes, so the other values
        // need this call.
        MarkShape();
    }

    internal override bool StaysInside => false;

    protected override void OnEnable()
    {
        base.OnEnable();
        RaycastTarget = false;
    }

    protected override void Build(QuadList quads)
    {
        if (edges is null || !isFocused)
            return;
        if (selection.Start != selection.End && composed == 0)
            AddStretch(quads, selection.Start, selection.End, new Pixel(255, 255, 255, 70), isLine: false);
        // Expects the caret index to be the end of the composition: caret 5 with 2 composed
        // characters underlines 3 to 5.
        if (composed > 0)
            AddStretch(quads, caret - composed, caret, ink, isLine: true);
        if (!IsCaretVisible)
            return;
        var (low, high) = edges.Caret(caret);
        // The bar is 2 units shorter than the line at both ends: a line from 0 to 20 gives a bar
        // from 2 to 18.
        quads.Add(new(low.X - 1, low.Y + 2, 2.5f, high.Y - low.Y - 4), new Rect(), ink, null);
    }

    /// <summary>Adds one rectangle for each line that the character range touches.</summary>
    void AddStretch(QuadList quads, int start, int end, Pixel color, bool isLine)
    {
        foreach (var line in edges!.Lines)
        {
            // Cuts the range to this line. A line from 6 with Next 12 takes 6 to 9 from the range
            // 3 to 9; lines outside the range come out empty and are skipped.
            var (from, to) = (Math.Max(start, line.Start), Math.Min(end, line.Next - 1));
            if (from >= to)
                continue;
            // The edges may run right to left, so the smaller x becomes the left side.
            var (a, b) = (edges.Caret(from).Low.X, edges.Caret(to).Low.X);
            var height = isLine ? 2 : line.Top - line.Bottom;
            quads.Add(new(Math.Min(a, b), line.Bottom, Math.Abs(b - a), height), new Rect(), color, null);
        }
    }
}
