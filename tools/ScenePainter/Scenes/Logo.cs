/*
 * Draws the wide title picture and the square icon by building blocks in a small grid, lighting
 * them and photographing them with a camera. Both pictures take the same path: fill the grid,
 * spread the light, render, then add a dark rim. Light has to be spread after the last block is
 * set, because setting a block leaves the stored light as it was. The rendered picture is disposed
 * here, while the outlined copy belongs to the caller.
 */
using System.Numerics;
using SkiaSharp;
using Tamberlyn.Tools.ScenePainter.Rendering;
using Tamberlyn.Tools.ScenePainter.World;

namespace Tamberlyn.Tools.ScenePainter.Scenes;

/// <summary>The game's name and its sign, built from its own blocks.</summary>
static class Logo
{
    /// <summary>
    /// In pixels of the finished picture, whatever its size, so the rim looks heavier on a small
    /// icon than on a wide title.
    /// </summary>
    const int Outline = 4;

    static readonly string[] Letters =
    [
        "######...####...##...##..#####...######..#####...##......##..##..##...##",
        "######..######..###.###..##..##..##......##..##..##......##..##..###...##",
        "..##....##..##..#######..##..##..##......##..##..##......######..####.##",
        "..##....##..##..##.#.##..#####...#####...#####...##.......####...##.####",
        "..##....######..##...##..##..##..##......####....##........##....##..###",
        "..##....##..##..##...##..##..##..##......##.##...######....##....##...##",
        "..##....##..##..##...##..#####...######..##..##..######....##....##..##",
    ];

    /// <summary>The name in letters of wood with grass on top.</summary>
    public static SKBitmap Draw(Palette palette, int width, int height)
    {
        var grid = new Grid(palette, 90, 30, 20);
        const int left = 12, bottom = 8, front = 8;
        for (int row = 0; row < Letters.Length; row++)
        for (int column = 0; column < Letters[row].Length; column++)
        {
            if (Letters[row][column] != '#') continue;
            // Text rows run downwards but y runs upwards, so row 0 lands at y = 8 + 7 - 1 - 0 = 14
            // and row 6 at y = 8.
            int x = left + column, y = bottom + Letters.Length - 1 - row;
            // Two blocks deep, to give the letters visible sides. Row 0 is grass, rows 1 to 3 are
            // birch and the rest oak.
            for (int deep = 0; deep < 2; deep++) grid.Set(x, y, front + deep, row == 0 ? "dirtGrassGreen" : row < 4 ? "plankBirch" : "plankOak");
        }
        grid.SpreadLight();
        var weather = Weather.Noon with { SunAround = 200, SunHeight = 34 };
        // The first row is 72 characters long, so the camera stands and aims at x = 12 + 36 = 48.
        float middle = left + Letters[0].Length / 2f;
        var camera = new Camera(new Vector3(middle, bottom + 13, front - 62), new Vector3(middle, bottom + 3.3f, front), 9.8f);
        using var picture = new Renderer(grid, weather) { SkyIsClear = true }.Take(camera, width, height);
        return Outlined(picture);
    }

    /// <summary>A block of grass with a flower on it: the window's icon.</summary>
    public static SKBitmap DrawIcon(Palette palette, int size)
    {
        var grid = new Grid(palette, 9, 9, 9);
        grid.Set(4, 4, 4, "dirtGrassGreen");
        grid.Set(4, 5, 4, "flowerPoppy");
        grid.SpreadLight();
        var renderer = new Renderer(grid, Weather.Noon with { SunAround = 190, SunHeight = 50 }) { SkyIsClear = true };
        using var picture = renderer.Take(new Camera(new Vector3(14.5f, 14f, -5.5f), new Vector3(4.5f, 4.78f, 4.5f), 7.7f), size, size);
        return Outlined(picture);
    }

    // A dark rim keeps the letters readable on any background.
    static SKBitmap Outlined(SKBitmap picture)
    {
        var result = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(result);
        canvas.Clear(SKColors.Transparent);
        using var image = SKImage.FromBitmap(picture);
        // SrcIn keeps the picture's alpha and replaces its colour, which turns it into a dark
        // silhouette. The rim therefore needs a transparent background: around an opaque one it
        // would be hidden behind the picture.
        using var dark = SKColorFilter.CreateBlendMode(new SKColor(0x1B, 0x20, 0x32), SKBlendMode.SrcIn);
        using var wide = SKImageFilter.CreateDilate(Outline, Outline, SKImageFilter.CreateColorFilter(dark));
        using var rim = new SKPaint { ImageFilter = wide };
        // The silhouette grows by 4 pixels each way and is drawn twice, once 3 pixels lower, so
        // the rim reaches 4 pixels above the shape and 7 below. The picture itself must come last
        // to cover the middle.
        canvas.DrawImage(image, 0, 3, SKSamplingOptions.Default, rim);
        canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, rim);
        canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default);
        return result;
    }
}
