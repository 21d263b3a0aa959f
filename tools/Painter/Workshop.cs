/*
 * Turns the pictures of a Studio into asset files or into contact sheets for viewing. Paint
 * derives the pack, the icons and the looks from the studio and the Wardrobe and saves them
 * through WriteAll. WriteSheets hands finished lists to ContactSheet, using ModelViews for the
 * block models and Standing for the person. Both read the studio's two galleries, which its
 * constructor has already filled.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>What the painter does on request.</summary>
public static class Workshop
{
    public static void Paint(Studio studio)
    {
        var textures = Path.Combine(Assets.Root, "Textures");
        WriteAll(Path.Combine(textures, "Blocks"), studio.Faces.Pictures.Select(pair => (pair.Key, pair.Value)));
        WriteAll(Path.Combine(textures, "Blocks", "Decor"), studio.Decor.Pictures.Select(pair => (pair.Key, pair.Value)));
        WriteAll(Path.Combine(textures, "Blocks", "Cracks"), Enumerable.Range(0, CrackPictures.Stages).Select(stage => (stage.ToString(), CrackPictures.Stage(stage))));
        WriteAll(Path.Combine(textures, "Packs", PastelStyle.Name), studio.Faces.Pictures.Select(pair => (pair.Key, PastelStyle.Restyle(pair.Value))));
        WriteAll(Path.Combine(textures, "Icons", "Blocks"), new Icons(studio).All());
        WriteAll(Path.Combine(textures, "Figures"), [("person", Wardrobe.FirstLook())]);
        WriteAll(Path.Combine(textures, "Icons", "Looks", "HairColor"), Wardrobe.HairColors());
        // Grouping by layer lets the picture and the icon of a look go under the same layer and
        // name in two parallel folders, so one can be found from the other.
        foreach (var layer in Wardrobe.All().GroupBy(look => look.Layer))
        {
            WriteAll(Path.Combine(textures, "Looks", layer.Key), layer.Select(look => (look.Name, look.Picture)));
            WriteAll(Path.Combine(textures, "Icons", "Looks", layer.Key), layer.Select(look => (look.Name, Wardrobe.Icon(layer.Key, look.Picture))));
        }
    }

    /// <summary>Sheets of faces, of ground laid three by three, of icons, and of models from two sides in all their forms.</summary>
    public static void WriteSheets(Studio studio, string folder, string[] names)
    {
        // Applies to the faces, pastel, tiling, icons and models sheets. The diorama, looks,
        // person and cracks sheets are written whole, whatever names are asked for.
        bool IsWanted(string name) => names.Any(start => name.StartsWith(start, StringComparison.Ordinal));

        var faces = studio.Faces.Pictures.Concat(studio.Decor.Pictures).Where(pair => IsWanted(pair.Key)).Select(pair => (pair.Key, pair.Value)).ToList();
        ContactSheet.Write(folder, "faces", faces, 10, 7, 128);

        // The filter comes before Restyle, so unwanted faces cost no work.
        ContactSheet.Write(folder, "pastel", studio.Faces.Pictures.Where(pair => IsWanted(pair.Key)).Select(pair => (pair.Key, PastelStyle.Restyle(pair.Value))).ToList(), 10, 7, 128);

        ContactSheet.Write(folder, "diorama", [("", new Diorama(studio).Draw(picture => picture, 900)), (PastelStyle.Name, new Diorama(studio).Draw(PastelStyle.Restyle, 900))], 1, 1, 900);

        // The query is lazy and runs in the ToList below. It drops side faces and those whose
        // first pixel is not fully opaque, as neither can cover ground.
        var ground = studio.Faces.Pictures.Where(pair => IsWanted(pair.Key) && !pair.Key.EndsWith("_side", StringComparison.Ordinal) && pair.Value[0, 0].A == 255);
        // Repeats the face three times each way by reading coordinates up to 95, which the
        // picture's indexer must accept.
        ContactSheet.Write(folder, "tiling", ground.Select(pair => (pair.Key, Picture.From((x, y) => pair.Value[x, y], 96, 96))).ToList(), 7, 5, 192);

        ContactSheet.Write(folder, "icons", new Icons(studio).All().Where(icon => IsWanted(icon.Name)).ToList(), 14, 12, 64);
        ContactSheet.Write(folder, "looks", Wardrobe.All().Select(look => (look.Layer + " " + look.Name, Wardrobe.Icon(look.Layer, look.Picture))).ToList(), 14, 5, 96);
        ContactSheet.Write(folder, "person", [("front", Standing(BoxSide.Front)), ("back", Standing(BoxSide.Back))], 2, 1, 448);
        // Each stage gets a fresh copy of the stone, or the cracks would pile up in the studio's
        // own picture.
        ContactSheet.Write(folder, "cracks", Enumerable.Range(0, CrackPictures.Stages).Select(stage => (stage.ToString(), studio.Faces.Pictures["stone"].Copy().Draw(CrackPictures.Stage(stage)))).ToList(), 10, 1, 128);
        // Model names are filtered before ModelViews runs, so the files of other models are not
        // loaded.
        ContactSheet.Write(folder, "models", Icons.ModelNames().Where(IsWanted).SelectMany(name => ModelViews(studio, name)).ToList(), 8, 7, 160);
    }

    static Picture Standing(BoxSide side) => new Picture(56, 56).Draw(Tailor.View(side, Wardrobe.FirstLook()), 12);

    static IEnumerable<(string, Picture)> ModelViews(Studio studio, string name)
    {
        var path = "Models/Blocks/" + name;
        // Form keys become suffixes of the model path, as in m:a. Without a forms entry the model
        // is loaded once, by its plain path.
        var forms = DataNode.Load(Assets.FindFile(path, ".yaml")!)["forms"]?.Entries.Select(entry => ":" + entry.Key) ?? [""];
        foreach (var form in forms)
        {
            var faces = BoxModel.Load(path + form)!.Faces;
            yield return (name + form, new ModelView(160).Draw(faces, picture => studio.Decor.Pictures[picture]));
            // Follows its front view directly, so the two views of a form stay neighbours on the
            // sheet.
            yield return ("", new ModelView(160, 205, 25).Draw(faces, picture => studio.Decor.Pictures[picture]));
        }
    }

    static void WriteAll(string folder, IEnumerable<(string Name, Picture Picture)> pictures)
    {
        // The name becomes the file name, so two pictures with one name in the same folder would
        // leave just the later one.
        foreach (var (name, picture) in pictures) PngFile.Write(Path.Combine(folder, name + ".png"), picture);
    }
}
