#include <gmock/gmock.h>

#include "base/io/MemoryStream.h"
#include "formats/ozu/AssetTypes.h"
#include "formats/ozu/AssetXMLParser.h"

using namespace Tovani::Ozu;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Notes down what it is told.
class Listener : public XMLParser {
 public:
  std::vector<std::string> events;
  std::string breaksAt;

  bool Read(std::string_view document) {
    MemoryStream stream(Bytes(document.begin(), document.end()));
    return Parse(stream);
  }

 private:
  void StartElement(const std::string& name, const XmlAttributes& attributes) override {
    if (name == breaksAt) throw std::runtime_error("broken");
    std::string event = (IsParsingRootElement() ? "root " : "start ") + name;
    for (const auto& [key, value] : attributes) event += " " + key + "=" + value;
    events.push_back(event);
  }
  void ElementText(const std::string& text) override { events.push_back("text " + text); }
  void EndElement(const std::string& name) override { events.push_back("end " + name); }
  void EndParse() override { events.push_back("done"); }
};

AssetXMLParser Definition(std::string_view document) {
  AssetXMLParser parser;
  MemoryStream stream(Bytes(document.begin(), document.end()));
  parser.Parse(stream);
  return parser;
}

}  // namespace

TEST(Xml, TellsOfEveryElementInOrder) {
  Listener xml;
  EXPECT_TRUE(xml.Read(R"(
    <?xml version='1.0' encoding='utf-16'?><!-- a --> <r b="1&#65;" a='&quot;'>
    <!-- b --> <c/> <d>  x &amp; <![CDATA[<y>]]>  </d></r> anything)"));
  EXPECT_THAT(xml.events, ElementsAre("root r b=1A a=\"", "start c", "end c", "start d", "text x & <y>", "end d", "end r", "done"));
  EXPECT_EQ(xml.XmlRoot()->Children()[1]->elementText, "x & <y>");
}

TEST(Xml, IsNotPutOffByWhatStandsBeforeTheRoot) {
  for (const char* document : {"<!-- made by hand --> <?xml version='1.0'?><r/>", "<!DOCTYPE r [<!ENTITY a 'b'>]><r/>"}) {
    Listener xml;
    EXPECT_TRUE(xml.Read(document)) << xml.ErrorStr();
  }
}

TEST(Xml, TellsNothingOfADamagedDocument) {
  std::string deep;
  for (int i = 0; i < 100000; ++i) deep += "<a>";
  const std::string documents[] = {
      "", "text", "text<r/>", "<r>text<c/></r>", "<r><c/>text</r>", "<r a='1' a='2'/>", "<r>&unknown;</r>", "<r></R>", "<r><c>",
      "<r", deep, "<!DOCTYPE r [<!ENTITY a 'b'>]><r>&a;</r>"};
  for (const std::string& document : documents) {
    Listener xml;
    EXPECT_FALSE(xml.Read(document)) << document.substr(0, 50);
    EXPECT_THAT(xml.events, ElementsAre("done")) << document.substr(0, 50);
    EXPECT_THAT(xml.ErrorStr(), HasSubstr("Exception in xml parser:Tovani::Ozu::XMLParser:Exception:"));
  }
}

TEST(Xml, KeepsWhatCameBeforeAHandlerFailed) {
  Listener xml;
  xml.breaksAt = "c";
  EXPECT_FALSE(xml.Read("<r><b/><c/><d/></r>"));
  EXPECT_THAT(xml.events, ElementsAre("root r", "start b", "end b", "done"));
  EXPECT_EQ(xml.XmlRoot()->ChildCount(), 2);
  EXPECT_THAT(xml.ErrorStr(), HasSubstr(":broken"));
}

TEST(Xml, ReadsWhatTheByteOrderMarkSays) {
  using namespace std::string_view_literals;
  for (const std::string_view document : {"\xEF\xBB\xBF<\xC3\xA9/>"sv, "\xFF\xFE<\0\xE9\0/\0>\0"sv, "\xFE\xFF\0<\0\xE9\0/\0>"sv,
                                          "\xFF\xFE\0\0<\0\0\0\xE9\0\0\0/\0\0\0>\0\0\0"sv}) {
    Listener xml;
    EXPECT_TRUE(xml.Read(document));
    EXPECT_EQ(xml.events[0], "root \xC3\xA9");
  }
}

TEST(Xml, WalksItsTreeInFourWays) {
  using Type = XMLParser::TreeTraversalType;
  using Direction = XMLParser::TreeTraversalDirection;
  Listener xml;
  xml.Read("<r><a k='v'><c/></a><b/></r>");
  const auto names = [&](Type type, Direction direction) {
    std::string text;
    for (const auto* node : xml.XmlRoot()->GetEnumerable(type, direction)) text += node->elementName;
    return text;
  };
  EXPECT_EQ(names(Type::DepthFirst, Direction::TopDown), "racb");
  EXPECT_EQ(names(Type::DepthFirst, Direction::BottomUp), "cabr");
  EXPECT_EQ(names(Type::BreadthFirst, Direction::TopDown), "rabc");
  EXPECT_EQ(names(Type::BreadthFirst, Direction::BottomUp), "cbar");

  EXPECT_EQ(xml.SerializeToString(), "<r>\n  <a k=\"v\">\n    <c>\n    </c>\n  </a>\n  <b>\n  </b>\n</r>\n");
  std::vector<std::string> lines;
  XMLParser::Dump(xml.XmlRoot()->Children()[0].get(), 0, lines);
  EXPECT_THAT(lines, ElementsAre("<a k=v >\n", "-<c >\n"));

  const auto a = xml.XmlRoot()->Children()[0];
  xml.XmlRoot()->AddChild(a->Children()[0]);
  EXPECT_EQ(names(Type::DepthFirst, Direction::TopDown), "rabc");
  EXPECT_EQ(a->ChildCount(), 0);
}

TEST(Definition, SaysWhereTheAssetHangs) {
  const auto boots = Definition("<fop display='Boots' parentNode='Bip01 Foot' layer='3' heel='1,5' shoe='x' smoothTangents=' 1 '/>");
  EXPECT_EQ(boots.DisplayObject + boots.ParentNode + boots.Layer, "BootsBip01 Foot3");
  EXPECT_EQ(boots.HeelHeight, 15);
  EXPECT_TRUE(boots.HasHeelHeight);
  EXPECT_FALSE(boots.HasShoeHeight);
  EXPECT_TRUE(boots.SmoothTangents);
}

TEST(Definition, EndsWithItsFirstBlendLayer) {
  const auto definition = Definition(R"(<sip>
    <Color mtl="body" field="Skin_Color" value="0.87654321,0,0,0.5"/>
    <Color mtl="body" field="Skin_Color" value="1,0"/>
    <Tex mtl="head" field="Diffuse_Bitmap" value="face.etc2.pvr"/>
    <Tex mtl="head" field="Diffuse_Color" value="face.png"/>
    <BlendLayer mtl="head"/>
    <BlendLayer mtl="head" fname="rose.png" ftiling="2" foffset="0.5,0.25" frotdeg="90"/>
    <Color mtl="body" field="Skin_Color" value="0,0,0"/>
  </sip>)");
  const auto& items = definition.MaterialCustomizer->Items();
  ASSERT_EQ(items.size(), 4u);
  EXPECT_EQ(items[0]->color_val, (Color{0.8765432f, 0, 0, 0.5f}));
  EXPECT_EQ(items[1]->color_val, Color()) << "too few numbers make white";
  EXPECT_EQ(items[2]->ToString(), "head.Diffuse_Bitmap.filename:Texture=face");
  EXPECT_EQ(items[3]->value, "rose");
  EXPECT_EQ(items[3]->uvTiling, Vec2()) << "one number is none";
  EXPECT_EQ(items[3]->uvOffset, (Vec2{0.5f, 0.25f}));
  EXPECT_EQ(items[3]->uvRotDeg, 90);
  EXPECT_THAT(definition.TextureMaterial, ElementsAre("head"));
}

TEST(Definition, IsEmptyWhenItCantBeRead) {
  const auto definition = Definition("<fop parentNode='x'><Color mtl='a' field='b' value='1,1,1'></fop>");
  EXPECT_THAT(definition.ParentNode, IsEmpty());
  EXPECT_TRUE(definition.MaterialCustomizer->IsEmpty());
}

TEST(Customizer, ColoursAllMaterialsOfItsType) {
  MaterialCustomizer customizer;
  customizer.AssetId = "worn";
  customizer.AddSkinColor(1, 0.5f, 0, 0.25f).AddColor(JsonType::EyeColor, 0, 0, 1, 1);
  std::vector<std::string> materials;
  for (const auto& item : customizer.Items()) materials.push_back(item->matName + item->target);
  EXPECT_THAT(materials, ElementsAre("UpperLimbs.Skin_Color", "LowerLimbs.Skin_Color", "body.Skin_Color", "head_Material.Skin_Color",
                                     "eye_color_L.Eye_Color", "eye_color_R.Eye_Color"));
  EXPECT_EQ(customizer.Items()[0]->value, "1,0.5,0");
  EXPECT_EQ(customizer.Items()[0]->color_val.a, 0.25f);
  EXPECT_THROW(customizer.AddColor(JsonType::FaceShape, 1, 1, 1, 1), std::invalid_argument);

  const auto clone = customizer.Clone();
  clone->ClearItems();
  EXPECT_EQ(customizer.Items().size(), 6u);
  EXPECT_EQ(clone->DecompressedTextures, customizer.DecompressedTextures);
  EXPECT_THAT(customizer.ToString(), testing::StartsWith("worn\n0:UpperLimbs..Skin_Color.color:=1,0.5,0\n"));
}

TEST(Customizer, TurnsPercentIntoSteps) {
  for (const auto& [percent, steps] : {std::pair{"50", "127"}, {"150", "255"}, {"-5", "0"}, {"nan", "0"}, {"x", "0"}}) {
    MaterialCustomizer customizer;
    customizer.AddItem(std::make_shared<MaterialCustomItem>(MaterialCustomItem{"", "", "Float", "", "opacity_percent", percent}));
    EXPECT_EQ(customizer.Items()[0]->parameter + customizer.Items()[0]->value, std::string("opacity") + steps);
  }
}

TEST(Customizer, ReadsPathsAndHashesTexts) {
  const auto parts = [](std::string_view path) {
    const auto [material, target, parameter] = MaterialCustomizer::SplitTargetString(path);
    return material + "|" + target + "|" + parameter;
  };
  EXPECT_EQ(parts("head_Material.Skin.Base.color"), "head_Material|Skin.Base|color");
  EXPECT_EQ(parts("head_Material.diffuse"), "head_Material|diffuse|filename");
  EXPECT_EQ(parts("head_Material"), "head_Material||");
  EXPECT_EQ(MaterialCustomizer::HashString(""), 0);
  EXPECT_EQ(MaterialCustomizer::HashString("abc"), -317513893);
  EXPECT_EQ(MaterialCustomizer::StringToInt(" 1,234 "), 1234);
}
