namespace Tamberlyn.Game;

/// <summary>
/// The precipitation in a square of columns around the player. Its meshes are rebuilt when the player enters another cell;
/// the Precipitation shader moves the drops, so a frame costs no CPU time. Each mesh covers a part of the square, so that the parts behind the
/// camera are not drawn.
/// </summary>
public sealed class PrecipitationGrid : Component
{
    /// <summary>Drops are drawn over this many blocks below the grid's top. A column whose ground is lower has no splashes.</summary>
    const int MaxFallHeight = 24;

    const int PartsPerSide = 4;

    const float FadeSeconds = 2;

    readonly ShaderParticleMesh[] parts = [.. Enumerable.Range(0, PartsPerSide * PartsPerSide).Select(static _ => new ShaderParticleMesh("Precipitation"))];
    WeatherData weather = null!;
    Material[] materials = [];
    float opacity;
    bool isFadingOut;

    PrecipitationData Look => weather.particleSystemPrefab!;

    public static PrecipitationGrid Create(WeatherData weather, Transform parent)
    {
        var holder = new SceneObject(weather.particleSystemPrefab!.Name, parent);
        var grid = holder.Add<PrecipitationGrid>();
        grid.weather = weather;
        grid.materials = CreateMaterials(grid.Look);
        foreach (var part in grid.parts)
            part.AddRenderer(new SceneObject(holder.Name, holder.Transform), grid.materials);
        return grid;
    }

    /// <summary>The height of the cell in which precipitation lands: above the column's highest block, and above any water on it.</summary>
    public static int FindLandingHeight(int x, int z)
    {
        var y = LightGeneration.heightMap![LightGeneration.GetColumnIndex(x, z)] + 1;
        // The map does not notice when a village clears plants away.
        while (y > 1 && BlockUtil.IsAir(LightGeneration.GetColumnBlock(x, y - 1, z)))
            y--;
        while (BlockProvider.GetData(x, y, z) is { shape: BlockShape.Water or BlockShape.SeaPlant })
            y++;
        return y;
    }

    /// <summary>Whether the cell has no block above it.</summary>
    public static bool IsUnderOpenSky(Vector3Int cell) => FindLandingHeight(cell.X, cell.Z) <= cell.Y + 1;

    /// <summary>The empty part of a cell above a lower half block or a thin floor.</summary>
    static float GetGapAbove(int x, int y, int z) => BlockProvider.GetData(x, y, z) switch
    {
        { isCanBeHalf: true } when (BlockProvider.GetRotationWXYZ(x, y, z) & (CellState.Half | CellState.Upper)) == CellState.Half => 0.5f,
        { collider: BlockCollider.Eight } => 0.875f,
        _ => 0,
    };

    /// <summary>Centers the grid on the player's cell. Returns the number of columns in which something falls.</summary>
    public int Refresh(Vector3Int center)
    {
        var (top, first, count) = (center.Y + weather.spawnOffset, -(weather.radius / 2), 0);
        var hasSplashes = materials.Length > 1;
        var partSize = (weather.radius + PartsPerSide - 1) / PartsPerSide;
        for (var dx = first; dx < first + weather.radius; dx++)
            for (var dz = first; dz < first + weather.radius; dz++)
            {
                var (x, z) = (center.X + dx, center.Z + dz);
                if (BlockUtil.IsOutsideWorld(x, 0, z))
                    continue;
                var landing = FindLandingHeight(x, z);
                if (landing < weather.spawnHeight.X || landing > weather.spawnHeight.Y || landing >= top)
                    continue;
                count++;
                var part = parts[(dx - first) / partSize * PartsPerSide + (dz - first) / partSize];
                var ground = new Vector3(dx, Math.Max(landing - top - 0.5f - GetGapAbove(x, landing - 1, z), -MaxFallHeight), dz);
                for (var drop = 0; drop < Look.dropsPerColumn; drop++)
                    part.Add(0, ground, drop);
                if (hasSplashes && top - landing < MaxFallHeight)
                    part.Add(1, ground, 0);
            }
        Transform.Position = new Vector3(center.X, top, center.Z);
        // Drops leave their column with the wind, and are up to a block long.
        var halfWidth = partSize / 2f + Look.wind.Length() * Look.gustSeconds / 2 + Look.sway + 1;
        for (var i = 0; i < parts.Length; i++)
        {
            var middle = new Vector3(first + (i / PartsPerSide + 0.5f) * partSize, -MaxFallHeight / 2f, first + (i % PartsPerSide + 0.5f) * partSize);
            parts[i].Apply(new Bounds(middle, new(halfWidth, MaxFallHeight / 2f, halfWidth)));
        }
        return count;
    }

    /// <summary>Fades the drops out and then destroys the grid.</summary>
    public void FadeOut()
    {
        isFadingOut = true;
        Destroy(SceneObject, FadeSeconds);
    }

    protected override void OnFrame()
    {
        var next = Math.Clamp(opacity + (isFadingOut ? -Time.Delta : Time.Delta) / FadeSeconds, 0, 1);
        if (next == opacity)
            return;
        opacity = next;
        foreach (var material in materials)
            material.SetFloat("_Opacity", opacity);
    }

    protected override void OnDestroy()
    {
        foreach (var part in parts)
            DestroyNow(part.Mesh);
        foreach (var material in materials)
            DestroyNow(material);
    }

    static Material[] CreateMaterials(PrecipitationData look)
    {
        var drops = new Material(Shader.Find("Precipitation")) { MainTexture = look.texture, Color = look.color };
        drops.SetVector("_Velocity", new Vector4(look.wind.X, -look.fallSpeed, look.wind.Y, look.gustSeconds));
        drops.SetVector("_Shape", new Vector4(look.size, look.sway, MaxFallHeight));
        if (look.glows)
            drops.SetFloat("_MinLight", 1);
        if (look is not { IsRain: true, splashTexture: { } texture })
            return [drops];
        var splashes = new Material(drops.Shader) { MainTexture = texture, Color = look.splashColor };
        splashes.SetKeyword("SPLASHES");
        splashes.SetVector("_Velocity", new Vector4(look.wind.X, 0, look.wind.Y, look.splashSeconds));
        splashes.SetVector("_Shape", new Vector4(look.splashSize));
        return [drops, splashes];
    }
}
