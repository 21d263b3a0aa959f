using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>The map of the whole world, with the players' names. Drag to scroll; the buttons and the wheel zoom.</summary>
public sealed class WorldMiniMap : Component, IScroll
{
    /// <summary>UI units per block.</summary>
    const int MaxZoomFactor = 4;

    /// <summary>The time per frame that a redraw may take.</summary>
    const double DrawBudgetMilliseconds = 3;
    const float FrameHeight = 820;

    /// <summary>How far markers stay from the edge of the view, in UI units.</summary>
    const float MarkerMargin = 64;

    /// <summary>From the middle of a player's arrow to that of the name, in UI units.</summary>
    const float NameDistance = 40;

    readonly List<(RectTransform Root, RectTransform Arrow, Text Name)> markers = [];
    readonly RectTransform[] lostItemsMarkers = new RectTransform[DeathSave.MaxCount];

    ScrollView scrollView = null!;
    RawImage mapImage = null!;
    Button zoomInButton = null!, zoomOutButton = null!;
    MapColors? colors;
    Pixel[] row = [];
    int minZoomFactor = 1;
    int openedFrame;

    // The redraw proceeds outwards from the player's row. These are the next rows above and below.
    int nextRowAbove, nextRowBelow = -1;

    /// <summary>Null until the world is ready.</summary>
    public Texture2D? MapTexture { get; private set; }

    public int ZoomFactor { get; private set; } = MaxZoomFactor;

    public bool IsDrawing => MapTexture is not null && (nextRowAbove < MapTexture.Height || nextRowBelow >= 0);

    /// <summary>Builds the window, closed.</summary>
    public static WorldMiniMap Build(Transform parent)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(WorldMiniMap));
        backdrop.Hide();
        var map = backdrop.SceneObject.Add<WorldMiniMap>();
        var content = GameUi.Window(backdrop.Transform, static texts => texts.worldMap, 1024 + 20 + 2 * Theme.Current.padding, onClose: map.Hide).Content.Transform;
        var frame = Ui.SlicedImage(content, "mapFrame", "MapFrame");
        frame.RaycastTarget = true;
        frame.Rect.SetLayoutSize(height: FrameHeight);
        var viewport = Ui.Rect(frame.Transform, "Viewport").Fill(10);
        viewport.SceneObject.Add<Mask>();
        viewport.Mirrors = false;
        map.mapImage = Ui.Rect(viewport, "Terrain").Pin(Vector2.Zero, default, new(1024)).SceneObject.Add<RawImage>();
        map.mapImage.Color = Color.Clear;
        // Nearer to the pointer than the scroll view, so that the wheel zooms and does not scroll.
        map.mapImage.SceneObject.Add<WheelForwarder>().Target = map;
        map.scrollView = frame.SceneObject.Add<ScrollView>();
        (map.scrollView.Viewport, map.scrollView.Content, map.scrollView.Horizontal) = (viewport, map.mapImage.Rect, true);
        foreach (ref var marker in map.lostItemsMarkers.AsSpan())
            marker = Ui.Icon(map.mapImage.Transform, "hudInventory").Named("LostItems").Rect.Pin(new(0.5f), default, new(48));
        map.zoomInButton = AddZoomButton("ZoomIn", "plus", 96, map.ZoomIn, Key.Equals);
        map.zoomOutButton = AddZoomButton("ZoomOut", "minus", 24, map.ZoomOut, Key.Minus);
        GameUi.WarmUp(map.SceneObject);
        return map;

        Button AddZoomButton(string name, string icon, float y, Action onClick, Key shortcut)
        {
            var button = Ui.IconButton(frame.Transform, icon, onClick).Named(name);
            button.Rect.Pin(Vector2.UnitX, new(-24, y), new(Theme.Current.controlHeight));
            button.Shortcut = shortcut;
            return button;
        }
    }

    public void ZoomIn() => SetZoom(ZoomFactor * 2, GetViewCenter());

    public void ZoomOut() => SetZoom(ZoomFactor / 2, GetViewCenter());

    public void OnScroll(PointerEvent pointer)
    {
        if (pointer.Scroll.Y > 0)
            ZoomIn();
        else if (pointer.Scroll.Y < 0)
            ZoomOut();
    }

    /// <summary>Creates the texture once the world's size is known. That takes too long for the frame that opens the map.</summary>
    public void Prepare()
    {
        if (MapTexture is not null || !WorldEntity.IsGameReady || WorldEntity.Instance is not { } world)
            return;
        MapTexture = new(WorldConstants.WorldBlockSizeX, WorldConstants.WorldBlockSizeZ) { UsesPointFilter = true, Wrap = TextureWrap.Clamp };
        (mapImage.Texture, mapImage.Color) = (MapTexture, Color.White);
        (colors, row) = (new MapColors(world), new Pixel[MapTexture.Width]);
        minZoomFactor = world.size switch { WorldSize.Large => 1, WorldSize.Medium => 2, _ => 4 };
    }

    protected override void OnEnable()
    {
        if (MapTexture is null || PlayerEntity.Instance is not { } player)
            return;
        nextRowAbove = Math.Clamp((int)player.Transform.Position.Z, 0, MapTexture.Height);
        (nextRowBelow, openedFrame) = (nextRowAbove - 1, Time.Frame);
        Layout.RebuildNow((RectTransform)Transform);
        SetZoom(ZoomFactor, GetMapPoint(player.Transform.Position));
    }

    protected override void OnFrame()
    {
        if (MapTexture is null)
            return;
        // The window's first frames already pay for its layout and its texture.
        if (Time.Frame > openedFrame + 1)
            DrawMap();
        DrawMarkers();
    }

    protected override void OnDestroy() => Destroy(MapTexture);

    /// <summary>From 0 to 1 across the world.</summary>
    static Vector2 GetMapPoint(Vector3 position) =>
        new Vector2(MathF.Floor(position.X), MathF.Floor(position.Z)) / new Vector2(WorldConstants.WorldBlockSizeX, WorldConstants.WorldBlockSizeZ);

    Vector2 GetViewCenter() => (scrollView.Viewport!.Size / 2 - mapImage.Rect.AnchoredPosition) / mapImage.Rect.Size;

    void SetZoom(int factor, Vector2 center)
    {
        if (MapTexture is null)
            return;
        ZoomFactor = Math.Clamp(factor, minZoomFactor, MaxZoomFactor);
        var (size, view) = (new Vector2(MapTexture.Width, MapTexture.Height) * ZoomFactor, scrollView.Viewport!.Size);
        mapImage.Rect.SizeDelta = size;
        mapImage.Rect.AnchoredPosition = Vector2.Clamp(view / 2 - center * size, Vector2.Min(view - size, Vector2.Zero), Vector2.Zero);
        (zoomInButton.Interactable, zoomOutButton.Interactable) = (ZoomFactor < MaxZoomFactor, ZoomFactor > minZoomFactor);
        zoomInButton.SceneObject.SetActive(minZoomFactor < MaxZoomFactor);
        zoomOutButton.SceneObject.SetActive(minZoomFactor < MaxZoomFactor);
    }

    /// <summary>Each frame draws on one side only, because the texture uploads a single range of rows.</summary>
    void DrawMap()
    {
        var isAbove = nextRowAbove < MapTexture!.Height && (nextRowBelow < 0 || Time.Frame % 2 == 0);
        for (var start = Stopwatch.GetTimestamp(); (isAbove ? nextRowAbove < MapTexture.Height : nextRowBelow >= 0)
            && Stopwatch.GetElapsedTime(start).TotalMilliseconds < DrawBudgetMilliseconds;)
        {
            var z = isAbove ? nextRowAbove++ : nextRowBelow--;
            for (var x = 0; x < row.Length; x++)
                row[x] = colors!.GetWorldMapColor(x, z);
            MapTexture.SetPixels(0, z, row.Length, 1, row);
        }
    }

    void DrawMarkers()
    {
        var players = PlayerEntity.All;
        while (markers.Count < players.Count)
            markers.Add(BuildMarker());
        for (var i = 0; i < markers.Count; i++)
        {
            var (root, arrow, name) = markers[i];
            var isShown = i < players.Count && !players[i].PermaInvisible;
            root.SceneObject.SetActive(isShown);
            if (!isShown)
                continue;
            var outward = PlaceMarker(root, players[i].Transform.Position);
            arrow.LocalEuler = new(0, 0, outward == default ? -players[i].Transform.Euler.Y : -float.RadiansToDegrees(MathF.Atan2(outward.X, outward.Y)));
            (name.Value, name.Color) = (players[i].Nickname, players[i].IsMine ? Theme.Current.gold : Theme.Current.text);
            name.Rect.AnchoredPosition = GetNameOffset(root.AnchorMin, name.Measure(Axis.Horizontal).Preferred / 2);
        }
        var lostItems = LocalPlayer.Instance?.LostItemsPositions ?? [];
        for (var i = 0; i < lostItemsMarkers.Length; i++)
        {
            lostItemsMarkers[i].SceneObject.SetActive(i < lostItems.Length);
            if (i < lostItems.Length)
                PlaceMarker(lostItemsMarkers[i], lostItems[i]);
        }
    }

    /// <summary>A marker outside the view is shown at its edge. Returns the direction in which it lies then.</summary>
    Vector2 PlaceMarker(RectTransform marker, Vector3 position)
    {
        var (point, center, size, edge) = (GetMapPoint(position), GetViewCenter(), mapImage.Rect.Size, scrollView.Viewport!.Size / 2);
        var offset = (point - center) * size;
        if (Math.Abs(offset.X) <= edge.X && Math.Abs(offset.Y) <= edge.Y)
        {
            marker.Anchor(point, point);
            return default;
        }
        edge -= new Vector2(MarkerMargin);
        var shown = center + Vector2.Clamp(offset, -edge, edge) / size;
        marker.Anchor(shown, shown);
        return offset;
    }

    /// <summary>Above the arrow, or below it at the upper edge, and never cut off at the sides.</summary>
    Vector2 GetNameOffset(Vector2 point, float halfWidth)
    {
        var (shown, view) = (mapImage.Rect.AnchoredPosition + point * mapImage.Rect.Size, scrollView.Viewport!.Size);
        return new(Math.Clamp(shown.X, halfWidth, view.X - halfWidth) - shown.X, shown.Y + 2 * NameDistance > view.Y ? -NameDistance : NameDistance);
    }

    (RectTransform, RectTransform, Text) BuildMarker()
    {
        var root = Ui.Rect(mapImage.Transform, "PlayerMarker").Pin(new(0.5f), default, default);
        var name = HudStyle.Label(root, size: 24);
        (name.RichText, name.Wrap, name.Bold) = (false, false, true);
        name.Rect.Pin(new(0.5f), new(0, NameDistance), new(400, 36));
        return (root, Ui.Icon(root, "mapArrow").Rect, name);
    }

    sealed class WheelForwarder : Component, IScroll
    {
        public IScroll Target { get; set; } = null!;

        public void OnScroll(PointerEvent pointer) => Target.OnScroll(pointer);
    }
}
