/*
 * Picks a painter command by matching the whole argument list, runs it and returns 0, or prints
 * the help and returns 1 when nothing matches. Each command that needs block textures builds its
 * own BlockTextureSet.
 */
using Tamberlyn.Engine;
using Tamberlyn.Painter;

switch (args)
{
    case ["paint"]:
        PainterCommands.Paint(new BlockTextureSet());
        return 0;
    case ["figure", var name]:
        FigureTextures.Repaint(name);
        // Compares the whole name, unlike the sheets command, which goes by prefixes. The out
        // folder lies beside the assets folder, not in it.
        FigureSheets.Write(Path.Combine(Path.GetDirectoryName(Assets.Root)!, "out", "sheets"), figure => figure == name);
        return 0;
    case ["figures"]:
        PainterCommands.PaintFigures();
        FigureSheets.WriteOverview(Path.Combine(Path.GetDirectoryName(Assets.Root)!, "out", "sheets"));
        return 0;
    case ["buildings"]:
        PainterCommands.PaintBuildings(new BlockTextureSet());
        return 0;
    case ["sheets", .. var rest]:
        var folder = rest.Length > 0 ? rest[0] : Path.Combine(Path.GetDirectoryName(Assets.Root)!, "out", "sheets");
        // "stone,dirt" becomes two prefixes, and an image is taken if it begins with either.
        // Further arguments are ignored.
        PainterCommands.WriteSheets(new BlockTextureSet(), folder, rest.Length > 1 ? rest[1].Split(',') : [""]);
        return 0;
    default:
        Console.WriteLine("""
            Paints the images of all blocks and figures.
              paint                      write the images and icons into the assets folder
              figures                    write only the textures of the figures and the person's looks, and an overview into out/sheets
              buildings                  write only the icons of the buildings
              figure NAME                write one figure's texture, and its sheets into out/sheets
              sheets [FOLDER [NAMES]]    write contact sheets to look at (default: out/sheets), of all blocks or of those whose names start so
            """);
        return 1;
}
