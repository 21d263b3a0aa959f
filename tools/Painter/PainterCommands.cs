/*
 * Writes the tool's images as PNG files below the assets folder and lays chosen ones out on
 * contact sheets. Paint runs the whole set and ends by calling PaintFigures and PaintBuildings,
 * which can also be run alone. They hand pairs of name and bitmap to WriteAll, which turns each
 * name into a file path. WriteSheets sends its images through a local name filter to ContactSheet
 * instead, with ModelViews supplying the block models.
 */
using Tamberlyn.Engine;
using Tamberlyn.Tools.Imaging;

namespace Tamberlyn.Painter;

/// <summary>The commands of the command line, one method each.</summary>
public static class PainterCommands
{
    public static void Paint(BlockTextureSet blockTextures)
    {
        var textures = Path.Combine(Assets.Root, "Textures");
        WriteAll(Path.Combine(textures, "Blocks"), blockTextures.Faces.Textures.Select(pair => (pair.Key, pair.Value)));
        WriteAll(Path.Combine(textures, "Blocks", "Decor"), blockTextures.Decor.Textures.Select(pair => (pair.Key, pair.Value)));
        WriteAll(Path.Combine(textures, "Blocks", "Cracks"), Enumerable.Range(0, CrackTextures.Stages).Select(stage => (stage.ToString(), CrackTextures.Stage(stage))));
        // Packs restyle the Faces but not the Decor. The key goes along, so a style can tell the
        // textures apart.
        foreach (var (pack, restyle) in TexturePackStyles.All)
            WriteAll(Path.Combine(textures, "Packs", pack), blockTextures.Faces.Textures.Select(pair => (pair.Key, restyle(pair.Key, pair.Value))));
        WriteAll(Path.Combine(textures, "Icons", "Blocks"), new Icons(blockTextures).All());
        PaintFigures();
        PaintBuildings(blockTextures);
    }

    public static void PaintBuildings(BlockTextureSet blockTextures) => WriteAll(Path.Combine(Assets.Root, "Textures", "Icons", "Buildings"), new BuildingIcons(blockTextures).All());

    /// <summary>Paints the textures of all figures, and the person's looks.</summary>
    public static void PaintFigures()
    {
        var textures = Path.Combine(Assets.Root, "Textures");
        // No subfolder is added here, so the names themselves must hold the path below the assets
        // root.
        WriteAll(Assets.Root, FigureTextures.PaintAll());
        // The slash in the name puts each look into a folder of its layer.
        WriteAll(Path.Combine(textures, "Looks"), LookCatalog.All().Select(look => ($"{look.Layer}/{look.Name}", look.Bitmap)));
        WriteAll(Path.Combine(textures, "Looks", "Armor"), ArmorTextures.Pieces());
        WriteAll(Path.Combine(textures, "Icons", "Looks"), LookIcons.All());
        WriteAll(Assets.Root, PetIcons.All());
        WriteAll(Assets.Root, Vehicles.DrawIcons());
    }

    /// <summary>Sheets of icons, faces, ground laid three by three, models from two sides in all their forms, people and a small landscape.</summary>
    public static void WriteSheets(BlockTextureSet blockTextures, string folder, string[] names)
    {
        // One matching prefix is enough, and an empty array matches nothing.
        bool IsWanted(string name) => names.Any(start => name.StartsWith(start, StringComparison.Ordinal));
        // Filters before converting, so unwanted images skip ToBitmap, though a sheet may already
        // have drawn them.
        void Write(string sheet, int scale, IEnumerable<(string Name, Bitmap Bitmap)> images) =>
            ContactSheet.Write(folder, sheet, images.Where(entry => IsWanted(entry.Name)).Select(entry => (entry.Name, PngFile.ToBitmap(entry.Bitmap))), scale);

        var faces = blockTextures.Faces.Textures.Select(pair => (pair.Key, pair.Value)).ToArray();
        Write("Blocks", 1, new Icons(blockTextures).All());
        Write("Faces", 4, faces.Concat(blockTextures.Decor.Textures.Select(pair => (pair.Key, pair.Value))));
        Write(PastelStyle.Name, 4, faces.Select(face => (face.Key, PastelStyle.Restyle(face.Value))));
        // Side faces and faces whose first pixel is not fully opaque are no ground. The 96 by 96
        // image repeats a face three times each way, so the indexer must accept coordinates beyond
        // a face's edge.
        Write("Ground", 2, faces.Where(face => !face.Key.EndsWith("_side", StringComparison.Ordinal) && face.Value[0, 0].A == 255)
            .Select(face => (face.Key, Bitmap.From((x, y) => face.Value[x, y], 96, 96))));
        Write("Models", 1, Icons.ModelNames().Where(IsWanted).SelectMany(name => ModelViews(blockTextures, name)));
        // Draws on a copy, so the set's own stone texture stays uncracked for the next stage. The
        // filter sees names such as "stone 3".
        Write("Cracks", 4, Enumerable.Range(0, CrackTextures.Stages).Select(stage => ($"stone {stage}", blockTextures.Faces.Textures["stone"].Copy().Draw(CrackTextures.Stage(stage)))));
        Write("Buildings", 1, new BuildingIcons(blockTextures).All());
        Write("Looks", 1, LookIcons.All());
        Write("Person", 8, [("front", LookLayers.View(BoxSide.Front, LookCatalog.FirstLook())), ("back", LookLayers.View(BoxSide.Back, LookCatalog.FirstLook()))]);
        FigureSheets.Write(folder, IsWanted);
        Write("Landscape", 1, [("usual", new Diorama(blockTextures).Draw(image => image, 780)), (PastelStyle.Name, new Diorama(blockTextures).Draw(PastelStyle.Restyle, 780))]);
    }

    static IEnumerable<(string, Bitmap)> ModelViews(BlockTextureSet blockTextures, string name)
    {
        var path = "Models/Blocks/" + name;
        // Each form becomes a suffix of the model path: forms a and b of model m load m:a and m:b
        // and give four images. A model without forms gives two.
        var forms = DataNode.Load(Assets.FindFile(path, ".yaml")!)["forms"]?.Entries.Select(entry => ":" + entry.Key) ?? [""];
        foreach (var form in forms)
        {
            var faces = BoxModel.Load(path + form)!.Faces;
            yield return (name + form, new ModelView(160).Draw(faces, image => blockTextures.Decor.Textures[image]));
            yield return (name + form + " (back)", new ModelView(160, 205, 25).Draw(faces, image => blockTextures.Decor.Textures[image]));
        }
    }

    static void WriteAll(string folder, IEnumerable<(string Name, Bitmap Bitmap)> images)
    {
        // Lazy sequences paint each image just before it is written, so a failure halfway leaves
        // the earlier files in place.
        foreach (var (name, image) in images) PngFile.Write(Path.Combine(folder, name + ".png"), image);
    }
}
