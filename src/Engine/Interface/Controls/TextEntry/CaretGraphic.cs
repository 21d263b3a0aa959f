/*
 * Converts the state of a text field into quads for the selection, the composition underline and
 * the caret. Set stores the state and marks the geometry dirty, and Build draws from what was
 * stored. The character positions are held by reference, so the text must be laid out before Set
 * is called.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Draws an input field's caret, selection highlight and IME composition underline.</summary>
sealed class CaretGraphic : Graphic
{
    static readonly Pixel caretColor = new(255, 255, 255);
    CharacterPositions? characterPositions;
    (int Start, int End) selection;
    int caret;
    int composedLength;
    bool isFocused;

    public bool IsCaretVisible
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkGeometryDirty();
        }
    } = true;

    public void Set(CharacterPositions positions, bool hasFocus, int caretIndex, (int Start, int End) selected, int compositionLength)
    {
        (characterPositions, isFocused, caret, selection, composedLength) = (positions, hasFocus, caretIndex, selected, compositionLength);
        IsCaretVisible = true;
        // Needed as well as the line above, whose setter returns early if the caret is already
        // visible.
        MarkGeometryDirty();
    }

    internal override bool DrawsWithinRect => false;

    protected override void OnEnable()
    {
        base.OnEnable();
        RaycastTarget = false;
    }

    protected override void Build(QuadList quads)
    {
        if (characterPositions is null || !isFocused)
            return;
        // Selection indexes refer to the text without the composition, but the positions include
        // it, so no highlight is drawn while composing.
        if (selection.Start != selection.End && composedLength == 0)
            AddRange(quads, selection.Start, selection.End, new Pixel(255, 255, 255, 70), isUnderline: false);
        // The caret stands behind the composition: at 7 with 3 composed characters, 4 to 7 is
        // underlined.
        if (composedLength > 0)
            AddRange(quads, caret - composedLength, caret, caretColor, isUnderline: true);
        if (!IsCaretVisible)
            return;
        var (bottom, top) = characterPositions.GetCaret(caret);
        quads.Add(new(bottom.X - 1, bottom.Y + 2, 2.5f, top.Y - bottom.Y - 4), new Rect(), caretColor, null);
    }

    /// <summary>Adds one rectangle for each line that the character range touches.</summary>
    void AddRange(QuadList quads, int start, int end, Pixel color, bool isUnderline)
    {
        foreach (var line in characterPositions!.Lines)
        {
            // Stopping at Next - 1 keeps the end on this line. For a line from 0 with Next 6, the
            // range 3 to 9 is cut to 3 to 5.
            var (from, to) = (Math.Max(start, line.Start), Math.Min(end, line.Next - 1));
            if (from >= to)
                continue;
            // In right-to-left text the later index can lie further left, hence Min and Abs.
            var (a, b) = (characterPositions.GetCaret(from).Bottom.X, characterPositions.GetCaret(to).Bottom.X);
            var height = isUnderline ? 2 : line.Top - line.Bottom;
            quads.Add(new(Math.Min(a, b), line.Bottom, Math.Abs(b - a), height), new Rect(), color, null);
        }
    }
}
