/*
 * Lists the game's structures, the player's own, or both, and passes the chosen one to the
 * placement view. Open refills the list before showing it, and each entry carries a delegate that
 * yields its data only when the entry is chosen. Choose then closes the list and starts the
 * preview at a position derived from where the player stands and looks.
 */
namespace Tamberlyn.Game;

/// <summary>A list of structures. Choosing one opens the placement view with it, free of charge.</summary>
public sealed class StructureListView : Component
{
    PlayerInterface hub = null!;
    ScrollView structureList = null!;

    public static StructureListView AddTo(PlayerInterface hub, KeyBinding? closeKey = null)
    {
        var view = Ui.Rect(hub.windows, nameof(StructureListView)).SceneObject.Add<StructureListView>();
        var window = GameUi.Window(view.Transform, static texts => texts.buildings, 720, 860, view.Hide);
        (view.hub, view.structureList) = (hub, Ui.ScrollList(window.Content.Transform, spacing: 6));
        return hub.AddWindow(view, closeKey: closeKey);
    }

    public void Open(bool includesGameStructures = true, bool includesPlayerStructures = true)
    {
        FillStructureList(includesGameStructures, includesPlayerStructures);
        hub.ShowView(this);
    }

    void FillStructureList(bool includesGameStructures, bool includesPlayerStructures)
    {
        MenuFrame.Clear(structureList.Content);
        // Has to come before Instance is read. If that or its list is still null, the game's part
        // stays empty.
        ConverterDataBase.Initialize();
        foreach (var structure in includesGameStructures ? ConverterDataBase.Instance?.structure ?? [] : [])
            AddEntry(structure.Name, () => structure);
        foreach (var (id, name) in includesPlayerStructures ? PlayerBuilderManager.Instance.GetDataList() : [])
            AddEntry(name, () => PlayerBuilderManager.Instance.CreateStructureData(id));
    }

    void AddEntry(string title, Func<StructureData> load)
    {
        var entry = ConverterStructureEntry.Build(structureList.Content);
        entry.Init(title);
        entry.SetAction(() => Choose(load()));
    }

    void Choose(StructureData structure)
    {
        // The list closes even if there is no player or CheckCanBegin refuses; in that case no
        // preview follows.
        this.Hide();
        if (PlayerEntity.Instance is { } player && BuildingPlacement.CheckCanBegin())
            hub.templatePlacingView.ShowPreview(structure, BuildingPlacement.GetPreviewPosition(structure, player.Transform.Position, player.Transform.Forward));
    }
}
