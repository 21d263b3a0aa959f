using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Display of the text, caret and selection, and pointer handling.</summary>
public sealed partial class InputField
{
    const double BlinkSeconds = 0.53;
    const float CaretRoom = 3;
    readonly TextEdges edges = new();
    InputMarks? marks;
    string composition = "";
    double clock;
    double blinkStart;

    bool IDrag.DragsAtOnce => true;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (pointer.Button != 0 || !IsInteractable)
            return;
        var wasFocused = IsFocused;
        Activate();
        var place = PlaceAt(pointer.Position);
        if (pointer.ClickCount == 2)
            (anchor, caret) = (WordStart(Math.Min(place + 1, text.Length)), WordEnd(place));
        else if (pointer.ClickCount > 2)
            (anchor, caret) = (0, text.Length);
        else
            MoveTo(place, wasFocused && (Input.Modifiers & KeyModifiers.Shift) != 0);
        Show();
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsFocused && pointer.ClickCount < 2)
            MoveTo(PlaceAt(pointer.Position), keepsAnchor: true);
    }

    protected override void OnFrame()
    {
        if (!IsFocused)
            return;
        clock += Time.UnscaledDelta;
        marks.OrNull()?.IsCaretVisible = (clock - blinkStart) % (2 * BlinkSeconds) < BlinkSeconds;
        if (composition == Input.Composition)
            return;
        composition = Input.Composition;
        Show();
    }

    /// <summary>The text with the IME composition inserted at the caret.</summary>
    string Shown => composition.Length == 0 ? text : text.Insert(caret, composition);

    int ShownCaret => caret + composition.Length;

    void Connect()
    {
        Label.RichText = false;
        Label.Edges = edges;
        marks = new SceneObject("Marks", Label.Transform, new RectTransform()).Add<InputMarks>();
        marks.Rect.Fill();
        Show();
    }

    void Show()
    {
        if (!Label.Exists())
            return;
        Label.Value = Shown;
        Label.Wrap = MultiLine;
        if (Placeholder.Exists())
            Placeholder.Enabled = Shown.Length == 0;
        Label.Place();
        KeepCaretInView();
        if (!marks.Exists())
            return;
        marks.Set(edges, IsFocused, ShownCaret, Selection, composition.Length);
        if (IsFocused)
            Input.StartText(CaretOnScreen());
    }

    /// <summary>Scrolls a single-line field horizontally to keep the caret visible.</summary>
    void KeepCaretInView()
    {
        if (MultiLine || Label.Rect.Parent is not RectTransform window)
            return;
        var place = IsFocused ? edges.Caret(ShownCaret).Low.X - Label.Rect.Area.X : 0;
        var room = Math.Max(window.Width, CaretRoom) - CaretRoom;
        var length = Math.Max(Label.NaturalSize.X, place);
        var shift = Math.Clamp(IsFocused ? Label.Rect.OffsetMin.X : 0, Math.Max(-place, Math.Min(room - length, 0)), Math.Min(room - place, 0));
        if (Label.Rect.OffsetMin.X != shift)
            (Label.Rect.OffsetMin, Label.Rect.OffsetMax) = (Label.Rect.OffsetMin with { X = shift }, Label.Rect.OffsetMax with { X = shift });
    }

    int PlaceAt(Vector2 screenPoint) =>
        Label.Rect.ToLocal(screenPoint) is { } point ? Math.Min(edges.Nearest(point), text.Length) : caret;

    Vector2 CaretOnScreen()
    {
        var place = Label.Transform.Point(new Vector3(edges.Caret(ShownCaret).Low, 0));
        return new(place.X, place.Y);
    }

    int OneLine(int step)
    {
        var row = edges.LineOf(caret) + step;
        if (row < 0 || row >= edges.Lines.Count)
            return step < 0 ? 0 : text.Length;
        return Math.Min(edges.Nearest(new(edges.Caret(caret).Low.X, (edges.Lines[row].Top + edges.Lines[row].Bottom) / 2)), text.Length);
    }

    int LineStart() => edges.Lines.Count == 0 ? 0 : edges.Lines[edges.LineOf(caret)].Start;

    int LineEnd()
    {
        if (edges.Lines.Count == 0)
            return text.Length;
        var row = edges.LineOf(caret);
        return row + 1 == edges.Lines.Count ? text.Length : edges.Lines[row].Next - 1;
    }
}
