/*
 * Shows the text, caret and selection, and maps pointer positions to character indexes. Edits,
 * caret moves and focus changes lead to UpdateDisplay, which fills the label, positions its
 * glyphs, scrolls it and updates the caret graphic, in that order because the later steps read the
 * glyph positions. During IME composition the displayed string is longer than the text: caret and
 * anchor index the text, while DisplayCaret indexes the displayed string. OnFrame drives the
 * blinking and watches for composition changes.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Display of the text, caret and selection, and pointer handling.</summary>
public sealed partial class InputField
{
    const double BlinkSeconds = 0.53;
    const float CaretMargin = 3;
    readonly CharacterPositions characterPositions = new();
    CaretGraphic? caretGraphic;
    string composition = "";
    /// <summary>
    /// Advances only while the field has focus. Its distance from blinkStart gives the blink phase.
    /// </summary>
    double clock;
    double blinkStart;

    /// <summary>The pressed button belongs to the click that selected the whole text.</summary>
    bool keepsSelection;

    bool IDrag.IgnoresDragThreshold => true;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (pointer.Button != 0 || !IsInteractable)
            return;
        // Read before Activate, because gaining focus sets IsFocused.
        var wasFocused = IsFocused;
        Activate();
        // OnFocus has already selected everything. The flag also keeps OnDrag from replacing that
        // selection before the next press.
        keepsSelection = SelectsAllOnClick && !wasFocused;
        if (keepsSelection)
            return;
        var position = IndexAt(pointer.Position);
        // Starting one character further on finds the word that begins at the click. In "ab cd" at
        // position 3, WordStart(4) is 3, whereas WordStart(3) would be 0.
        if (pointer.ClickCount == 2)
            (anchor, caret) = (WordStart(Math.Min(position + 1, text.Length)), WordEnd(position));
        else if (pointer.ClickCount > 2)
            (anchor, caret) = (0, text.Length);
        else
            MoveCaret(position, wasFocused && (Input.Modifiers & KeyModifiers.Shift) != 0);
        UpdateDisplay();
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsFocused && !keepsSelection && pointer.ClickCount < 2)
            MoveCaret(IndexAt(pointer.Position), extendSelection: true);
    }

    protected override void OnFrame()
    {
        if (!IsFocused)
            return;
        clock += Time.UnscaledDelta;
        // The caret shows for the first 0.53 of every 1.06 seconds: hidden 0.6 seconds after a
        // key, visible again at 1.2.
        caretGraphic.OrNull()?.IsCaretVisible = (clock - blinkStart) % (2 * BlinkSeconds) < BlinkSeconds;
        // Updating the display in every frame would stop the blinking, since CaretGraphic.Set
        // makes the caret visible.
        if (composition == Input.Composition)
            return;
        composition = Input.Composition;
        UpdateDisplay();
    }

    /// <summary>The text with the IME composition inserted at the caret.</summary>
    string DisplayText => composition.Length == 0 ? text : text.Insert(caret, composition);

    int DisplayCaret => caret + composition.Length;

    void AttachLabel()
    {
        Label.RichText = false;
        Label.CharacterPositions = characterPositions;
        // As a child of the label, the caret graphic moves with the text when it scrolls.
        caretGraphic = new SceneObject("Marks", Label.Transform, new RectTransform()).Add<CaretGraphic>();
        caretGraphic.Rect.Fill();
        UpdateDisplay();
    }

    void UpdateDisplay()
    {
        if (!Label.Exists())
            return;
        Label.Value = DisplayText;
        Label.Wrap = MultiLine;
        if (Placeholder.Exists())
            Placeholder.Enabled = DisplayText.Length == 0;
        // Must come after the label's text and wrapping are set, and before anything below reads a
        // caret position.
        Label.PositionGlyphs();
        KeepCaretInView();
        if (!caretGraphic.Exists())
            return;
        caretGraphic.Set(characterPositions, IsFocused, DisplayCaret, Selection, composition.Length);
        if (IsFocused)
            Input.StartTextInput(CaretOnScreen());
    }

    /// <summary>Scrolls a single-line field horizontally to keep the caret visible.</summary>
    void KeepCaretInView()
    {
        if (MultiLine || Label.Rect.Parent is not RectTransform viewport)
            return;
        var (caretX, area) = (characterPositions.GetCaret(DisplayCaret).Bottom.X, Label.Rect.Area);
        // Measured from the edge at which the text begins.
        var position = !IsFocused ? 0 : Fonts.IsRightToLeft ? area.Right - caretX : caretX - area.X;
        var availableWidth = Math.Max(viewport.Width, CaretMargin) - CaretMargin;
        var length = Math.Max(Label.NaturalSize.X, position);
        // A space at the end hangs over the right edge, and the caret behind it has a negative position if the text begins there.
        var minShift = Math.Max(-position, Math.Min(availableWidth - length, 0));
        // Moves the text no further than needed. With 100 available, a length of 250 and the caret
        // at 180, the shift must lie between -150 and -80: a current 0 becomes -80, while -120
        // stays.
        var shift = Math.Clamp(IsFocused ? Label.Rect.OffsetMin.X : 0, minShift, Math.Max(Math.Min(availableWidth - position, 0), minShift));
        if (Label.Rect.OffsetMin.X != shift)
            (Label.Rect.OffsetMin, Label.Rect.OffsetMax) = (Label.Rect.OffsetMin with { X = shift }, Label.Rect.OffsetMax with { X = shift });
    }

    /// <summary>
    /// A composition can put the nearest index past the end of the text, hence the Min. If the
    /// point can't be mapped, the caret stays where it is.
    /// </summary>
    int IndexAt(Vector2 screenPoint) =>
        Label.Rect.ToLocal(screenPoint) is { } point ? Math.Min(characterPositions.NearestIndex(point), text.Length) : caret;

    Vector2 CaretOnScreen()
    {
        var position = Label.Transform.TransformPoint(new Vector3(characterPositions.GetCaret(DisplayCaret).Bottom, 0));
        return new(position.X, position.Y);
    }

    int IndexOnAdjacentLine(int step)
    {
        // Moving past the first or last line goes to the start or end of the text. Otherwise the
        // caret's x is looked up at mid-height of the adjacent line.
        var row = characterPositions.LineOf(caret) + step;
        if (row < 0 || row >= characterPositions.Lines.Count)
            return step < 0 ? 0 : text.Length;
        return Math.Min(characterPositions.NearestIndex(new(characterPositions.GetCaret(caret).Bottom.X, (characterPositions.Lines[row].Top + characterPositions.Lines[row].Bottom) / 2)), text.Length);
    }

    int LineStart() => characterPositions.Lines.Count == 0 ? 0 : characterPositions.Lines[characterPositions.LineOf(caret)].Start;

    int LineEnd()
    {
        if (characterPositions.Lines.Count == 0)
            return text.Length;
        var row = characterPositions.LineOf(caret);
        // Next - 1 stays in front of the character that ends the line: in "ab\ncd" the first line
        // ends at 2. The last line has no such character.
        return row + 1 == characterPositions.Lines.Count ? text.Length : characterPositions.Lines[row].Next - 1;
    }
}
