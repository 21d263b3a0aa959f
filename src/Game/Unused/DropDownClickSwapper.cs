namespace Tamberlyn.Game;

/// <summary>Makes a click cycle a dropdown to its next option instead of opening it.</summary>
public sealed class DropDownClickSwapper : Component, IPointerClick
{
    Dropdown? dd;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (dd is { Options.Count: > 0 })
            dd.Value = (dd.Value + 1) % dd.Options.Count;
    }

    protected override void OnStart()
    {
        dd = Get<Dropdown>();
        if (dd is null)
            return;
        dd.Enabled = false;
        dd.RefreshLabel();
    }
}
