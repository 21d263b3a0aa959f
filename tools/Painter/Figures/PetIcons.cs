using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Renders the shop icons of pets from their models. A pet's icon is named like its model.</summary>
static class PetIcons
{
    const int Size = 256;

    public static IEnumerable<(string Path, Bitmap Icon)> All() =>
        from pet in DataNode.Load(Assets.FindFile("DataBase/GameDataBase", ".yaml")!)["petsItemDataList"]!.Items
        let path = pet["icon"]!.Text
        let figure = FigureModel.Load($"Models/Figures/Creatures/{Path.GetFileName(path)}")!.Build()
        let texture = FigureSheets.GetTexture(figure)
        select (path, new ModelView(Size, -42, 14).Draw(FigureSheets.GetPosedFaces(figure), _ => texture));
}
